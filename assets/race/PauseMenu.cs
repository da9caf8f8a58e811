using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Race;

/// <summary>Lies over a race that waits.</summary>
internal sealed class PauseMenu : ContentPiece
{
    private const float Width = 620f;

    public override void Build(ContentOutput content) => content.Bundle("GUI/Templates/Common/Pause/PauseMenuBundle", Menu());

    private static SceneObject Menu()
    {
        UiRect root = UiKit.Root("Pause");
        var menu = root.SceneObject.AddComponent<UIPauseMenu>();
        menu._fadeDuration = 0.15f;
        UiKit.Shape(root, null, UiStyle.Ink.WithAlpha(0.55f), "Shade").Fill().CatchesPointers = true;
        Image side = UiKit.Shape(root, null, UiStyle.Ink.WithAlpha(0.9f), "Side").At(UiAnchor.MiddleLeft, -320f, 0f, 1180f, 1600f);
        side.Slant = UiStyle.Slant;
        Image edge = UiKit.Shape(root, null, UiStyle.Accent, "Edge").At(UiAnchor.MiddleLeft, 872f, 0f, 12f, 1600f);
        edge.Slant = UiStyle.Slant;

        UiKit.Text(root, UiStyle.Title, "").At(UiAnchor.MiddleLeft, UiStyle.Margin + 18f, 250f, Width, 110f).Says("PAUSE_TITLE");
        VerticalLayout column = UiKit.Column(root, UiStyle.Gap).At(UiAnchor.MiddleLeft, UiStyle.Margin + 20f, -70f, Width, 440f);
        AddButton(column, "PAUSE_RESUME", menu.ResumeGame, isMain: true);
        AddButton(column, "PAUSE_RETRY", menu.Retry);
        HorizontalLayout row = UiKit.Row(column).Sized(height: UiStyle.ButtonHeight);
        UiKit.Text(row, UiStyle.Action, "").Sized(260f, UiStyle.ButtonHeight, flexible: 1f).Says("OPTIONS_LANGUAGE");
        DropDown choice = UiKit.Choice(row, 0, "English").Sized(320f, UiStyle.RowHeight);
        var languages = choice.SceneObject.AddComponent<LanguageChoice>();
        languages._choice = choice;
        choice.ValueChanged.Bind(languages.OnChosen);
        AddButton(column, "COMMON_QUIT", menu.QuitGame);
        return root.SceneObject;
    }

    private static void AddButton(VerticalLayout column, string text, Action pressed, bool isMain = false) =>
        UiKit.Button(column, "", isMain).Sized(Width, UiStyle.ButtonHeight).Says(text).Clicked.Bind(pressed);
}
