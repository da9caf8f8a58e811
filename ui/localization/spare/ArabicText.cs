using System.Text;

namespace Zorvik.Localization;

/// <summary>Converts Arabic text to its joined forms, in the order that a left-to-right renderer needs.</summary>
public static class ArabicText
{
    private const char FirstCharacter = '\u0621';
    private const char LastCharacter = '\u064A';
    private const char Lam = '\u0644';

    /// <summary>The first of the joined forms. Each letter has up to four: isolated, final, initial, medial.</summary>
    private const char FirstForm = '\uFE80';

    /// <summary>Number of forms of each letter from `FirstCharacter` to `LastCharacter`; 0 if the character isn't a letter.</summary>
    private const string FormCounts = "122224242444442222444444440000004444444224";

    private const string AlefsThatJoinLam = "\u0622\u0623\u0625\u0627";
    private const char FirstLamAlef = '\uFEF5';

    public static string Shape(string text) => string.Join('\n', text.Split('\n').Select(ShapeLine));

    private static string ShapeLine(string line)
    {
        var shaped = new StringBuilder(line.Length);
        int latinEnd = 0;
        for (int i = 0; i < line.Length; i++)
        {
            // Each word that isn't Arabic keeps its left-to-right order.
            if (GetFormCount(line[i]) == 0 && !char.IsWhiteSpace(line[i]))
            {
                shaped.Insert(latinEnd++, line[i]);
                continue;
            }
            latinEnd = 0;
            bool joinsBefore = i > 0 && GetFormCount(line[i - 1]) == 4;
            int alef = line[i] == Lam && i + 1 < line.Length ? AlefsThatJoinLam.IndexOf(line[i + 1]) : -1;
            if (alef >= 0)
            {
                shaped.Insert(0, (char)(FirstLamAlef + alef * 2 + (joinsBefore ? 1 : 0)));
                i++;
            }
            else
                shaped.Insert(0, Join(line[i], joinsBefore, i + 1 < line.Length && GetFormCount(line[i + 1]) > 1));
        }
        return shaped.ToString();
    }

    private static char Join(char letter, bool joinsBefore, bool joinsAfter)
    {
        int forms = GetFormCount(letter);
        if (forms == 0)
            return letter;
        int form = FirstForm;
        for (char other = FirstCharacter; other < letter; other++)
            form += GetFormCount(other);
        if (forms == 4 && joinsAfter)
            return (char)(form + (joinsBefore ? 3 : 2));
        return (char)(form + (joinsBefore && forms > 1 ? 1 : 0));
    }

    private static int GetFormCount(char letter) =>
        letter is >= FirstCharacter and <= LastCharacter ? FormCounts[letter - FirstCharacter] - '0' : 0;
}
