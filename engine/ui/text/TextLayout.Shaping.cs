namespace Engine;

// In some scripts, letters join or change their order. HarfBuzz lays out whole words of these scripts.
internal sealed partial class TextLayout
{
    private const int NonJoiner = 0x200C;
    private const int Joiner = 0x200D;

    private bool _hasShapedWords;

    /// <summary>Returns whether the character is from a script that needs shaping, such as Arabic or Thai.</summary>
    private static bool NeedsShaping(in TextItem item) =>
        item.Face is not null && (IsRightToLeft(item.CodePoint) || item.CodePoint is (>= 0x900 and < 0x10A0) or (>= 0x1780 and < 0x1C80));

    private void ShapeWords()
    {
        _hasShapedWords = false;
        for (int i = 0, end; i < _itemCount; i = end)
        {
            end = i + 1;
            if (!NeedsShaping(_items[i]))
                continue;
            _hasShapedWords = true;
            while (end < _itemCount && BelongsToWord(_items[end], _items[i].Face!))
                end++;
            int before = _itemCount;
            ShapeWord(i, end);
            end += _itemCount - before;
        }
    }

    /// <summary>Returns whether a character can be shaped with a word. All letters of a word must come from the same typeface.</summary>
    private static bool BelongsToWord(in TextItem item, FontFace face) =>
        item.CodePoint is Joiner or NonJoiner
        || (NeedsShaping(item) && (ReferenceEquals(item.Face, face) || face.GetGlyph(item.CodePoint).Id != 0));

    /// <summary>Replaces the letters of a word by glyphs. Works backwards, because inserted glyphs move the items after them.</summary>
    private void ShapeWord(int first, int end)
    {
        FontFace face = _items[first].Face!;
        ReadOnlySpan<ShapedGlyph> glyphs = face.ShapeWord(_items.AsSpan(first, end - first));
        while (!glyphs.IsEmpty)
        {
            int start = glyphs.Length - 1;
            while (start > 0 && glyphs[start - 1].CharacterIndex == glyphs[start].CharacterIndex)
                start--;
            int letter = first + glyphs[start].CharacterIndex;
            for (; end - letter < glyphs.Length - start; end++)
                InsertAfter(end - 1);
            for (int i = letter; i < end; i++)
            {
                int glyph = start + i - letter;
                if (glyph < glyphs.Length)
                    SetGlyph(ref _items[i], face, glyphs[glyph]);
                // The letter is part of the previous glyph.
                else
                {
                    _items[i].Face = null;
                    _items[i].Advance = 0f;
                }
            }
            glyphs = glyphs[..start];
            end = letter;
        }
    }

    /// <summary>Adds an item for one more glyph of the same letter.</summary>
    private void InsertAfter(int item)
    {
        if (_itemCount == _items.Length)
            Array.Resize(ref _items, _itemCount * 2);
        Array.Copy(_items, item, _items, item + 1, _itemCount++ - item);
        _items[item + 1].Marks |= TextMarks.SameLetter;
    }

    private static void SetGlyph(ref TextItem item, FontFace face, in ShapedGlyph glyph)
    {
        item.Face = face;
        item.Glyph = glyph.Id;
        item.Advance = glyph.Advance;
        item.Shift = glyph.Offset.X;
        item.Rise += glyph.Offset.Y;
    }
}
