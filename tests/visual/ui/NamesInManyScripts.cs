/*
 * Draws names in left-to-right, right-to-left and mixed scripts and puts a thin bar at every caret
 * position, so that wrong character edges can be seen.
 */
using Zorvik.Assets.Ui;

namespace Zorvik.Visual;

internal sealed class NamesInManyScripts : UiScene
{
    private const float RowHeight = 68f;
    private const float Size = 44f;

    private static readonly string[] _names =
    [
        "Ada Škoda 44",
        "مهدی",
        "محمّد رضا",
        "مهدی 44 Ada",
        "Ada مهدی-رضا 7",
        "پښتو ژبه",
        "کوردی هێڤی",
        "می\u200Cروم",
        "דנה 12 לוי",
        "שָׁלוֹם",
        "विक्रम सिंह",
        "किरण 7",
        "प्रिया-Ada",
        "মিঠুন",
        "தமிழ் செல்வி",
        "ශ්\u200Dරී ලංකා",
        "ສົມຫຳ",
        "สมชาย น้ำ",
        "មករា",
        "မြန်မာ",
        "Нина 日本語 김민",
        "ქართული",
    ];

    public override string Shows => "players' names in many scripts, with every possible position of the caret";

    public override void Build()
    {
        Canvas screen = AddScreen();
        for (int i = 0; i < _names.Length; i++)
        {
            // Names fill two columns row by row: index 5 goes to the right column (x = 980) in the
            // third row (y = -243.6).
            Label name = UiKit
                .Text(screen, new TypeStyle(UiStyle.Plain.Font, Size), _names[i])
                .At(UiAnchor.TopLeft, 80f + i % 2 * 900f, -60f - i / 2 * RowHeight * 1.35f, 800f, RowHeight);
            // The text must be laid out before its character edges are read.
            name.RebuildNow();
            // Runs up to and including Length, so a name of 12 UTF-16 units gets 13 carets, the
            // last one after its end.
            for (int letter = 0; letter <= _names[i].Length; letter++)
            {
                Image caret = UiKit.Panel(name, UiStyle.Accent, name: "Caret");
                caret.UiRect.Set(new Vector2(0.5f, 0.5f), new Vector2(0.5f, 0.5f), Vector2.Zero, new Vector2(1.5f, RowHeight));
                caret.UiRect.LocalPosition = new Vector3(name.GetCharacterEdge(letter), name.UiRect.Rect.Center.Y, 0f);
            }
        }
    }
}
