namespace Zorvik.UI;

/// <summary>The normal and the pressed sprite of a tab.</summary>
internal readonly record struct TabSprites(Sprite? Normal, Sprite? Pressed);

/// <summary>Gives the tabs of a row sprites that fit together.</summary>
internal static class TabStrip
{
    /// <summary>Sets the sprites of all tabs in a row.</summary>
    /// <param name="open">Index of the open tab; -1 if there is none.</param>
    /// <param name="bothSide">For the tab to the left of the open tab, unless it is the first tab.</param>
    /// <param name="uncut">For the first tab, unless the second tab is open.</param>
    /// <param name="left">For all other tabs.</param>
    /// <param name="right">For the first tab if the second tab is open.</param>
    public static void SetSprites(
        IEnumerable<Button?> tabs,
        int open,
        TabSprites selected,
        TabSprites bothSide,
        TabSprites uncut,
        TabSprites left,
        TabSprites right
    )
    {
        int place = 0;
        foreach (Button? tab in tabs)
        {
            TabSprites look = ChooseSprites(place);
            if (tab != null)
            {
                if (tab.TargetGraphic is Image face)
                    face.Sprite = look.Normal;
                tab.Sprites = new StateSprites { Pressed = look.Pressed };
            }
            place++;
        }

        TabSprites ChooseSprites(int tab)
        {
            if (tab == open)
                return selected;
            bool isBeforeOpen = tab == open - 1;
            if (tab == 0)
                return isBeforeOpen ? right : uncut;
            return isBeforeOpen ? bothSide : left;
        }
    }
}
