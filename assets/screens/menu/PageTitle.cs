using Zorvik.Assets.Ui;

namespace Zorvik.Assets.Screens;

/// <summary>The title at the upper left of a page.</summary>
internal static class PageTitle
{
    /// <summary>Adds a small golden subject and a large title below it.</summary>
    public static (Label Subject, Label Title) Add(Component page)
    {
        UiKit
            .Shape(page, null, UiStyle.Accent, "Mark")
            .At(UiAnchor.TopLeft, UiStyle.Margin + 14f, -MenuHeader.Height - 82f, 14f, 100f)
            .Slant = UiStyle.Slant;
        return (
            UiKit
                .Text(page, UiStyle.Action, "", UiStyle.Gold)
                .At(UiAnchor.TopLeft, UiStyle.Margin + 62f, -MenuHeader.Height - 34f, 800f, 44f),
            UiKit
                .Text(page, new TypeStyle(UiStyle.Display, 92f), "")
                .At(UiAnchor.TopLeft, UiStyle.Margin + 52f, -MenuHeader.Height - 76f, 1000f, 112f)
        );
    }
}
