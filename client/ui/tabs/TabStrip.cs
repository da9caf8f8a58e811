namespace Zorvik.UI;

/// <summary>A tab's picture, and the one that it has while it is pressed.</summary>
internal readonly record struct TabSprites(Sprite? Normal, Sprite? Pressed);

/// <summary>Gives the tabs of a row shapes that fit into each other.</summary>
internal static class TabStrip
{
    /// <param name="open">Its place; -1 when none of them is open.</param>
    /// <param name="bothSide">On the left of the open one.</param>
    /// <param name="uncut">The first one, unless the second one is open.</param>
    /// <param name="left">All others.</param>
    /// <param name="right">The first one, beside the open one.</param>
    public static void SetSprites(IEnumerable<Button?> tabs, int open, TabSprites selected, TabSprites bothSide, TabSprites uncut, TabSprites left, TabSprites right)
    {
        int place = 0;
        foreach (Button? tab in tabs)
        {
            bool isBeforeOpen = place == open - 1;
            TabSprites look = place == open ? selected : place == 0 ? isBeforeOpen ? right : uncut : isBeforeOpen ? bothSide : left;
            if (tab != null)
            {
                if (tab.TargetGraphic is Image face) face.Sprite = look.Normal;
                tab.Sprites = new StateSprites { Pressed = look.Pressed };
            }
            place++;
        }
    }
}
