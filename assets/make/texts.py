"""The text table: the texts of texts/*.json by id, and the generated descriptions of the VIP levels."""

from common import read_all, write
from economy import vip_texts


def make():
    texts = sorted({**read_all("texts"), **dict(vip_texts())}.items(), key=lambda text: int(text[0]))
    write("TextConfig", "typeId", [{"typeId": int(number), "textContent": text} for number, text in texts])
