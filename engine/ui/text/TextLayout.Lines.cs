namespace Engine;

internal sealed partial class TextLayout
{
    /// <summary>Breaks the text into lines. Returns false if a word had to be split.</summary>
    private bool BreakLines(float size, float widest)
    {
        Size = size;
        _lineCount = 0;
        bool keepsWords = true;
        int first = 0;
        int lastChance = -1;
        float x = 0f;
        float spacing = (_setting.LetterSpacing + _setting.Font.LetterSpacing) * size;
        for (int i = 0; i < _itemCount; i++)
        {
            ref TextItem item = ref _items[i];
            float itemSize = item.SizeAt(size);
            if (i > first)
                x += KerningBefore(i, itemSize);
            item.X = x;
            item.Width = item.Cell > 0f ? item.Cell : item.Advance * itemSize;
            x += item.Width + (item.IsBlank && item.CodePoint == 0 ? 0f : spacing);
            if ((item.Marks & TextMarks.EndsLine) != 0)
            {
                End(first, i + 1, size);
                first = i + 1;
                lastChance = -1;
                x = 0f;
                continue;
            }
            if (!item.IsBlank && item.X + item.Width > widest + Tolerance && i > first)
            {
                int next = lastChance > first ? lastChance : i;
                keepsWords &= lastChance > first;
                End(first, next, size);
                first = next;
                lastChance = -1;
                x = 0f;
                i = next - 1;
                continue;
            }
            if (MayBreakAfter(i))
                lastChance = i + 1;
        }
        if (_itemCount == 0 || first < _itemCount || (_items[_itemCount - 1].Marks & TextMarks.EndsLine) != 0)
            End(first, _itemCount, size);
        return keepsWords;
    }

    private float KerningBefore(int index, float size)
    {
        ref TextItem left = ref _items[index - 1];
        ref TextItem right = ref _items[index];
        if (left.Face is null || !ReferenceEquals(left.Face, right.Face) || left.Cell > 0f || left.Scale != right.Scale)
            return 0f;
        if (_setting.Font.HasEqualDigits && (char.IsAsciiDigit((char)left.CodePoint) || char.IsAsciiDigit((char)right.CodePoint)))
            return 0f;
        return left.Face.GetKerning(left.CodePoint, right.CodePoint) * size;
    }

    /// <summary>Adds a line. Blanks at its end don't count towards its width.</summary>
    private void End(int first, int end, float size)
    {
        int seen = end;
        while (seen > first && _items[seen - 1].IsBlank)
            seen--;
        float largest = 0f;
        for (int i = first; i < seen; i++)
            if (_items[i].Sprite < 0)
                largest = MathF.Max(largest, _items[i].SizeAt(size));
        if (_lineCount == _lines.Length)
            Array.Resize(ref _lines, _lineCount * 2);
        _lines[_lineCount++] = new Line
        {
            First = first,
            End = end,
            Width = seen > first ? _items[seen - 1].X + _items[seen - 1].Width : 0f,
            Size = largest > 0f ? largest : size,
        };
    }

    private bool MayBreakAfter(int index)
    {
        ref TextItem item = ref _items[index];
        if (item.IsBlank)
            return true;
        // Don't leave a single letter at the end of a line, as in "E-Sport".
        if (item.CodePoint is '-' or 0x2013 or 0x2014)
            return index > 1 && !_items[index - 1].IsBlank && !_items[index - 2].IsBlank;
        if (index + 1 >= _itemCount)
            return false;
        int next = _items[index + 1].CodePoint;
        bool isBesideIdeograph = IsIdeograph(item.CodePoint) || IsIdeograph(next);
        return isBesideIdeograph && !IsOpening(item.CodePoint) && !IsClosing(next);
    }

    /// <summary>Returns whether a character is Chinese or Japanese. Lines may break beside such characters even without a space.</summary>
    private static bool IsIdeograph(int code) =>
        code is (>= 0x2E80 and < 0xA000) or (>= 0xF900 and < 0xFB00) or (>= 0xFF01 and < 0xFFA0) or (>= 0x20000 and < 0x32000);

    private static bool IsOpening(int code) => "([{«‘“（［｛「『【〈《〔".Contains((char)code);

    private static bool IsClosing(int code) =>
        ")]}»’”!?.,:;%…、。，．：；！？）］｝」』】〉》〕ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ".Contains((char)code);
}
