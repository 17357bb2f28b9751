"""Joins the texts of texts/*.json, each a text by its id, and those that tell numbers into the game's text table."""

from common import read_all, write
from economy import vip_texts


def make():
    texts = sorted({**read_all("texts"), **dict(vip_texts())}.items(), key=lambda text: int(text[0]))
    write("TextConfig", "typeId", [{"typeId": int(number), "textContent": text} for number, text in texts])
