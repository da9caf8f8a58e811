using Zorvik.Assets.Startup;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>An on-screen keyboard for gamepads, mice and touch, at the bottom of any screen with a text field.</summary>
internal sealed class KeyboardPanel : IStartManagers, IScreenTexts
{
    private const float KeyWidth = 84f;
    private const float KeyHeight = 56f;
    private const float Gap = 14f;
    private const float Edge = 20f;

    private static readonly string[] _rows = ["1234567890", "QWERTYUIOP", "ASDFGHJKL'", "ZXCVBNM-_.", "ÄÖÜÉÈÊÀÇÑ@"];

    public static GameText[] Texts =>
        [
            new("LETTERS_SPACE", "Space", "Espace", "Leertaste", "Espacio", "Spazio"),
            new("LETTERS_DELETE", "Delete", "Effacer", "Löschen", "Borrar", "Cancella"),
            new("LETTERS_DONE", "Done", "Terminé", "Fertig", "Listo", "Fatto"),
        ];

    public static void AddTo(StartParts start) => Add(start.Screen("Letters", ScreenOrders.OnScreenKeyboard));

    public static OnScreenKeyboard Add(Component screen)
    {
        UiRect root = UiKit.Box(screen, "Letters").Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        var board = root.SceneObject.AddComponent<OnScreenKeyboard>();
        int letters = _rows[0].Length;
        int lines = _rows.Length + 2;
        float width = letters * (KeyWidth + Gap) - Gap;
        Image panel = UiKit
            .Panel(root, UiStyle.Panel.WithAlpha(1f), throwsShadow: true, name: "Window")
            .At(UiAnchor.BottomCenter, 0f, Edge, width + 2f * Edge, lines * (KeyHeight + Gap) - Gap + 2f * Edge);
        board._window = panel.SceneObject;
        board._window.SetActive(false);
        // Blocks presses beside the keys.
        panel.BlocksPointers = true;
        VerticalLayout column = UiKit.Column(panel, Gap).Fill(Edge, Edge, Edge, Edge);
        Image line = UiKit.Panel(column, UiStyle.Ink, name: "Written").Sized(height: KeyHeight);
        board._textLabel = UiKit.Fit(UiKit.Text(line, UiStyle.Heading, "", UiStyle.Gold, UiAnchor.MiddleCenter)).Fill(20f, 0f, 20f);
        Transform[] rows = _rows
            .Select(letters =>
            {
                HorizontalLayout row = Row();
                foreach (char letter in letters)
                    Key(row, $"{letter}", KeyWidth).OnClick(board.OnCharacter, letter);
                return row.Transform;
            })
            .ToArray();
        HorizontalLayout last = Row();
        Key(last, "", 4f * KeyWidth + 3f * Gap).OnClick(board.OnCharacter, ' ').WithText("LETTERS_SPACE");
        Key(last, "", 3f * KeyWidth + 2f * Gap).OnClick(board.OnDelete).WithText("LETTERS_DELETE");
        board._done = Key(last, "", 3f * KeyWidth + 2f * Gap, isMain: true).OnClick(board.OnDone).WithText("LETTERS_DONE").SceneObject;
        board._defaultSelectable = rows[1].GetChild(0).SceneObject;
        UiKit.ConnectRows([.. rows, last.Transform]);
        JoinWide(rows[^1], last.Transform, rows[0]);
        return board;

        HorizontalLayout Row() => UiKit.Row(column, Gap).Sized(height: KeyHeight);

        static ButtonClassic Key(Component row, string letter, float width, bool isMain = false)
        {
            ButtonClassic key = UiKit.Button(row, letter, isMain).Sized(width, KeyHeight);
            // Characters need no margin.
            ((UiRect)key.GetLabel().Transform.Parent!).Fill();
            return key;
        }
    }

    /// <summary>Sets the navigation between the letters and the three wide keys below them. Down from a wide key leads to the top row.</summary>
    private static void JoinWide(Transform letters, Transform wide, Transform top)
    {
        int[] below = [0, 0, 0, 0, 1, 1, 1, 2, 2, 2];
        int[] above = [0, 4, 7];
        for (int i = 0; i < below.Length; i++)
        {
            Of(letters, i).Navigation = Of(letters, i).Navigation with { SelectOnDown = Of(wide, below[i]) };
            Of(top, i).Navigation = Of(top, i).Navigation with { SelectOnUp = Of(wide, below[i]) };
        }
        for (int i = 0; i < above.Length; i++)
            Of(wide, i).Navigation = Of(wide, i).Navigation with { SelectOnUp = Of(letters, above[i]), SelectOnDown = Of(top, above[i]) };

        static Selectable Of(Transform row, int place) => row.GetChild(place).GetComponent<Selectable>()!;
    }
}
