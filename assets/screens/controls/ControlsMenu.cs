using Zorvik.Assets.Ui;
using Zorvik.Inputs;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Two tables of what a driver can do, with a field for each key and button.</summary>
internal sealed class ControlsMenu : ContentPiece
{
    private const string Path = "GUI/Templates/Common/Controls/ControlsMenuDesktop";
    private const float TableWidth = 868f, NameWidth = 330f, CellWidth = 160f, CellGap = 12f, RowHeight = 60f, RowGap = 10f;

    /// <summary>What moves the car stands on the left.</summary>
    private const int LeftRows = 8;

    public override void Build(ContentOutput content)
    {
        UiRect root = UiKit.Root("Controls");
        var menu = root.SceneObject.AddComponent<UIControlsMenu_desktop>();
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        UiKit.Shape(root, null, UiStyle.Ink.WithAlpha(0.94f), "Shade").Fill().CatchesPointers = true;
        UiKit.Shape(root, null, UiStyle.Accent, "Mark").At(UiAnchor.TopLeft, UiStyle.Margin + 10f, -64f, 12f, 84f).Slant = UiStyle.Slant;
        UiKit.Text(root, UiStyle.Title, "").At(UiAnchor.TopLeft, UiStyle.Margin + 52f, -52f, 1200f, 110f).Says("CONTROLS_TITLE");

        // No car has a pedal for the clutch yet.
        InputActionType[] actions = [.. ControlBindings.Actions.Where(static action => action != InputActionType.Clutch)];
        AddTable(menu, actions[..LeftRows], UiStyle.Margin);
        AddTable(menu, actions[LeftRows..], UiStyle.Margin + TableWidth + 40f);

        UiKit.Paragraph(root, UiStyle.Small, UiStyle.Quiet).At(UiAnchor.TopLeft, UiStyle.Margin + TableWidth + 40f, -690f, TableWidth - 20f, 90f)
            .Says("CONTROLS_MOUSE");

        Label hint = UiKit.Text(root, UiStyle.Plain, "", UiStyle.Gold).At(UiAnchor.BottomLeft, UiStyle.Margin + 8f, 92f, 1000f, 48f)
            .Says("CONTROLS_HINT");
        menu._hint = hint.GetComponent<LocalizedRichText>()!;
        UiKit.Button(root, "").At(UiAnchor.BottomRight, -UiStyle.Margin - 360f, 78f, 340f, UiStyle.ButtonHeight).Says("CONTROLS_RESET")
            .Clicked.Bind(menu.ResetAll);
        UiKit.Button(root, "", isMain: true).At(UiAnchor.BottomRight, -UiStyle.Margin, 78f, 340f, UiStyle.ButtonHeight).Says("COMMON_BACK")
            .Clicked.Bind(menu.Hide);
        content.Bundle(Path, menu.SceneObject);
    }

    /// <summary>Gives a menu the way to this one.</summary>
    public static UIControlsMenu AddLoader(IMenu menu)
    {
        var loader = menu.SceneObject.AddComponent<UIControlsMenu>();
        loader._menuBundlePaths[(int)global::Platform.PC] = Path;
        return loader;
    }

    private static void AddTable(UIControlsMenu_desktop menu, InputActionType[] actions, float x)
    {
        VerticalLayout rows = UiKit.Column(menu, RowGap).At(UiAnchor.TopLeft, x, -196f, TableWidth, 640f);
        HorizontalLayout head = UiKit.Row(rows, CellGap).Sized(height: 40f);
        UiKit.Box(head).Sized(NameWidth);
        UiKit.Text(head, UiStyle.Small, "", UiStyle.Quiet, UiAnchor.MiddleCenter).Sized(CellWidth * 2f + CellGap, 40f).Says("CONTROLS_KEYS");
        UiKit.Text(head, UiStyle.Small, "", UiStyle.Quiet, UiAnchor.MiddleCenter).Sized(CellWidth, 40f).Says("CONTROLS_GAMEPAD");
        foreach (InputActionType action in actions)
        {
            HorizontalLayout row = UiKit.Row(rows, CellGap).Sized(height: RowHeight);
            UiKit.Text(row, UiStyle.Action, "").Sized(NameWidth, RowHeight).Says($"CONTROL_{action.ToString().ToUpperInvariant()}");
            for (int place = 0; place < ControlBindings.Places; place++) AddCell(menu, row, action, place);
        }
    }

    private static void AddCell(UIControlsMenu_desktop menu, HorizontalLayout row, InputActionType action, int place)
    {
        Button button = UiKit.Button(row, "").Sized(CellWidth, RowHeight);
        var cell = button.SceneObject.AddComponent<ControlCell>();
        (cell._action, cell._place, cell._menu, cell._button) = (action, place, menu, button);
        cell._label = UiKit.Fit(button.GetComponentInChildren<Label>(includeInactive: true)!).Fill(14f, 0f, 14f);
        Image light = UiKit.Panel(button, UiStyle.Accent, UiStyle.Slant, name: "Light").Fill();
        light.Transform.SetAsFirstSibling();
        cell._light = light.SceneObject;
        button.Clicked.Bind(cell.Change);
    }
}
