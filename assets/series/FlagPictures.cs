/*
 * Draws the flags onto one sheet and registers the sprites by position, so both loops must walk
 * Countries.All in the same order.
 */
using Zorvik.UI;

namespace Zorvik.Assets.Series;

/// <summary>The flags of all countries as sprites on one sheet.</summary>
internal sealed class FlagPictures : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        var sheet = new SpriteAtlas("Flags", 1024);
        foreach (Country country in Countries.All)
            sheet.Add(country.Code, Flags.Width, Flags.Height, Flags.Of(country.Code));
        sheet.Add("None", Flags.Width, Flags.Height, Flags.Plain);
        Sprite[] sprites = sheet.Build();
        for (int i = 0; i < Countries.All.Length; i++)
            content.Resource(Countries.PathOf(Countries.All[i].Code), sprites[i]);
        // The plain flag was added last, so it is the last sprite.
        content.Resource(PortraitManager.DefaultFlagPath, sprites[^1]);
    }
}
