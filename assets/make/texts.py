"""Joins the texts of texts/*.json, each a text by its id, into the game's text table."""

from common import read_all, write


def make():
    texts = sorted(read_all("texts").items(), key=lambda text: int(text[0]))
    write("TextConfig", "typeId", [{"typeId": int(number), "textContent": text} for number, text in texts])
