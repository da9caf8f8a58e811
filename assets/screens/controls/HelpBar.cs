using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>A small line in the lower right corner, below the buttons of menus.</summary>
internal static class HelpBar
{
    private const float Height = 32f;

    public static UIHelpBar Add(Canvas screen)
    {
        var bar = screen.SceneObject.AddComponent<UIHelpBar>();
        HorizontalLayout row = UiKit.Row(screen, 36f, UiAnchor.MiddleRight).At(UiAnchor.BottomRight, -UiStyle.Margin, 10f, 900f, Height);
        bar._root = row.SceneObject;
        bar._items = [.. new[] { "HELP_CHOOSE", "HELP_BACK" }.Select(text => AddItem(row, text))];
        row.SceneObject.SetActive(false);
        return bar;
    }

    private static LocalizedRichText AddItem(HorizontalLayout row, string text)
    {
        Label item = UiKit.Text(row, UiStyle.Small, "").Says(text);
        item.SizesItself = false;
        LocalizedRichText words = item.Localized();
        words._textReplacerList = [item.SceneObject.AddComponent<TextReplacer>()];
        return words;
    }
}
