using Zorvik.Assets.Ui;
using Zorvik.Inputs;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Two tables of all driving controls, with a field for each key and button.</summary>
internal sealed class ControlsMenu : ContentPiece
{
    private const string Path = "GUI/Templates/Common/Controls/ControlsMenuDesktop";
    private const float NameWidth = 330f;
    private const float CellWidth = 160f;
    private const float CellGap = 12f;
    private const float RowHeight = 54f;

    /// <summary>Rows in the left column, for the controls that move the car.</summary>
    private const int LeftRows = 8;

    public override void Build(ContentOutput content)
    {
        var menu = UiKit.Root<UIControlsMenu_desktop>("Controls");
        var page = new PageFrame(menu, "CONTROLS_TITLE", back: menu.Hide);
        AddTables(menu, page.Left, page.Right);
        menu._hint = page.Hint("CONTROLS_HINT");
        page.Action(menu.ResetAll).WithText("CONTROLS_RESET");
        // Pressing a field replaces its binding. The back button is selected first, so that this doesn't happen by accident.
        page.SelectFirst(page.Back!);
        content.Bundle(Path, menu.SceneObject);
    }

    /// <summary>Lets a menu open this one.</summary>
    public static UIControlsMenu AddLoader(BaseUIHandler menu)
    {
        var loader = menu.SceneObject.AddComponent<UIControlsMenu>();
        loader._menuBundlePaths[(int)global::Platform.PC] = Path;
        return loader;
    }

    /// <summary>Adds all driving controls in two columns.</summary>
    public static void AddTables(UIControlsMenu_desktop menu, VerticalLayout left, VerticalLayout right)
    {
        InputActionType[] actions = [.. ControlBindings.Actions];
        AddTable(menu, left, actions[..LeftRows]);
        AddTable(menu, right, actions[LeftRows..]);
        right.Note("CONTROLS_MOUSE");
    }

    private static void AddTable(UIControlsMenu_desktop menu, VerticalLayout rows, InputActionType[] actions)
    {
        HorizontalLayout head = UiKit.Row(rows, CellGap).Sized(height: 40f);
        UiKit.Box(head).Sized(NameWidth);
        UiKit
            .Text(head, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter)
            .Sized(CellWidth * 2f + CellGap, 40f)
            .WithText("CONTROLS_KEYS");
        UiKit.Text(head, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter).Sized(CellWidth, 40f).WithText("CONTROLS_GAMEPAD");
        foreach (InputActionType action in actions)
        {
            HorizontalLayout row = UiKit.Row(rows, CellGap).Sized(height: RowHeight);
            UiKit.Text(row, UiStyle.Action, "").Sized(NameWidth, RowHeight).WithText($"CONTROL_{action.ToString().ToUpperInvariant()}");
            for (int place = 0; place < ControlBindings.SlotCount; place++)
                AddCell(menu, row, action, place);
        }
    }

    private static void AddCell(UIControlsMenu_desktop menu, HorizontalLayout row, InputActionType action, int place)
    {
        Button button = UiKit.Button(row, "").Sized(CellWidth, RowHeight);
        var cell = button.SceneObject.AddComponent<ControlCell>();
        cell._action = action;
        cell._index = place;
        cell._menu = menu;
        cell._button = button;
        cell._label = UiKit.Fit(button.GetComponentInChildren<Label>(includeInactive: true)!).Fill(-10f, 0f, -10f);
        Image light = UiKit.Panel(button, UiStyle.Accent, UiStyle.Slant, name: "Light").Fill();
        light.Transform.SetAsFirstSibling();
        cell._light = light.SceneObject;
        button.Clicked.Bind(cell.Change);
    }
}
