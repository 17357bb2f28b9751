#!/usr/bin/env python3
"""Generates the long tables of assets/Configs: python3 assets/make/make.py

With --check it writes nothing, and fails if a table is outdated. It also writes nothing if a list has an error.

Runs make() of every module in this folder that has one. The tables are generated from the JSON lists in this folder,
which are edited by hand. The short tables are edited directly in assets/Configs; no module writes them.
"""

import importlib
import sys

from common import CONFIGS, HERE, generated, table_text

if __name__ == "__main__":
    for path in sorted(HERE.glob("*.py")):
        module = importlib.import_module(path.stem) if path.stem != "make" else None
        if hasattr(module, "make"):
            module.make()
    outdated = [name for name, text in generated.items() if text != table_text(name)]
    if "--check" not in sys.argv:
        for name in outdated:
            (CONFIGS / f"{name}.json").write_text(generated[name], "utf-8")
    elif outdated:
        sys.exit(f"Change the lists in assets/make and run make.py. These tables differ from them: {', '.join(outdated)}")
