using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>Arabic letters are written in one stroke: each has another form for every side on which it joins its neighbour.</summary>
internal static class ArabicForms
{
    private const int Stretch = 0x640, Lam = 0x644;

    /// <summary>Lam and one of these are written as one sign. Each has two: alone, and joined to the letter before.</summary>
    private const string Alefs = "آأإا";
    private const int LamAlef = 0xFEF5;

    // A letter's forms follow each other: alone, joined to the one before, to the next, to both. Some never join the next, and have only the first two.
    private static readonly Dictionary<int, (int First, int Count)> _forms = [];

    static ArabicForms()
    {
        foreach (int sign in (int[])[.. Enumerable.Range(0xFE80, LamAlef - 0xFE80), .. Enumerable.Range(0xFB50, 0xB0)])
        {
            if (((char)sign).ToString().Normalize(NormalizationForm.FormKC) is not [var letter]) continue;
            if (!_forms.TryGetValue(letter, out (int First, int Count) known)) _forms[letter] = (sign, 1);
            else if (sign == known.First + known.Count) _forms[letter] = (known.First, known.Count + 1);
        }
    }

    public static void Join(Span<TextItem> items)
    {
        bool isJoined = false;
        for (int i = 0; i < items.Length; i++)
        {
            int letter = items[i].CodePoint, next = i + 1;
            if (IsMark(letter)) continue;
            if (!_forms.TryGetValue(letter, out (int First, int Count) forms))
            {
                isJoined = letter == Stretch;
                continue;
            }
            while (next < items.Length && IsMark(items[next].CodePoint)) next++;
            int following = next < items.Length ? items[next].CodePoint : 0, alef = letter == Lam && following > 0 ? Alefs.IndexOf((char)following) : -1;
            if (alef >= 0 && TryWrite(ref items[i], LamAlef + alef * 2 + (isJoined ? 1 : 0)))
            {
                (items[next].Face, items[next].Advance) = (null, 0f);
                isJoined = false;
                i = next;
                continue;
            }
            bool joinsNext = forms.Count == 4 && (following == Stretch || (_forms.TryGetValue(following, out (int First, int Count) others) && others.Count > 1));
            TryWrite(ref items[i], forms.First + (isJoined && forms.Count > 1 ? 1 : 0) + (joinsNext ? 2 : 0));
            isJoined = joinsNext;
        }
    }

    /// <summary>It stands above or below a letter.</summary>
    private static bool IsMark(int code) => code is > 0x600 and < 0x700 && char.GetUnicodeCategory((char)code) == UnicodeCategory.NonSpacingMark;

    /// <summary>A typeface that lacks the form keeps to the letter.</summary>
    private static bool TryWrite(ref TextItem item, int sign)
    {
        if (item.Face?.GetGlyph(sign) is not { Id: > 0 } glyph) return false;
        (item.CodePoint, item.Glyph, item.Advance) = (sign, glyph.Id, glyph.Advance);
        return true;
    }
}
