namespace Engine;

// Lays out Hebrew, Arabic and Persian names from right to left within other text.
internal sealed partial class TextLayout
{
    /// <summary>Characters that can be part of a name. The last two control whether letters join.</summary>
    private const string NamePunctuation = "-_.'’\"\u200C\u200D";

    private static bool IsRightToLeft(int code) =>
        code is (>= 0x590 and < 0x900) or (>= 0xFB1D and < 0xFE00) or (>= 0xFE70 and < 0xFEFF) && !IsDigit(code);

    private static bool IsDigit(int code) => code < char.MaxValue && char.IsDigit((char)code);

    /// <summary>Puts right-to-left text into visual order. Lines must already be broken and truncated.</summary>
    private void ReorderRightToLeftText()
    {
        for (int l = 0; l < _lineCount; l++)
        {
            for (int i = _lines[l].First, end; i < _lines[l].End; i = end)
            {
                end = i + 1;
                if (!IsRightToLeft(_items[i].CodePoint))
                    continue;
                // Find the end of the right-to-left text, which may contain numbers and punctuation.
                bool isApart = false;
                for (int next = end; next < _lines[l].End; next++)
                {
                    int code = _items[next].CodePoint;
                    bool isLetter = IsRightToLeft(code);
                    bool isDigit = IsDigit(code);
                    isApart = !isLetter && (isApart || _items[next].IsBlank);
                    bool isNumberOrEllipsis = isDigit || code == EllipsisCodePoint;
                    if (isLetter || (!isApart && isNumberOrEllipsis))
                    {
                        end = next + 1;
                        continue;
                    }
                    bool isInName = IsRightToLeft(_items[next - 1].CodePoint) && NamePunctuation.Contains((char)code);
                    if (!_items[next].IsBlank && !isDigit && !isInName)
                        break;
                }
                Reverse(i, end);
                ReorderNumbers(i, end);
            }
        }
    }

    /// <summary>Restores the left-to-right order of numbers within a right-to-left run.</summary>
    private void ReorderNumbers(int first, int end)
    {
        for (int i = first, next; i < end; i = next)
        {
            next = i + 1;
            if (!IsDigit(_items[i].CodePoint))
                continue;
            while (next < end && IsDigit(_items[next].CodePoint))
                next++;
            Reverse(i, next);
        }
    }

    private void Reverse(int first, int end)
    {
        TextItem one = _items[first];
        TextItem other = _items[end - 1];
        float edges = MathF.Min(one.X, other.X) + MathF.Max(one.X + one.Width, other.X + other.Width);
        for (int i = first; i < end; i++)
        {
            _items[i].X = edges - _items[i].X - _items[i].Width;
            _items[i].Marks ^= TextMarks.RightToLeft;
        }
    }
}
