/*
 * Lays out a card for each SeasonLook, with its background and title, and a final card for the
 * prizes.
 */
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Ui;
using Zorvik.Common;
using Zorvik.UI;

namespace Zorvik.Visual;

internal sealed class SeasonLooks : GameScreen
{
    public override string Shows => "the designs of the year's seasons, and their cup";

    protected override void Show()
    {
        SeasonLook[] looks = Enum.GetValues<SeasonLook>();
        // Runs one step past the last look. That extra card gets the prize picture and no
        // background.
        for (int i = 0; i <= looks.Length; i++)
        {
            // Three cards to a row: card 4 lies in column 1 of row 1, at 670 and -550.
            UiRect card = UiKit.Box(Place).At(UiAnchor.TopLeft, 60f + i % 3 * 610f, -70f - i / 3 * 480f, 580f, 440f);
            if (i < looks.Length)
                Load(card, SeasonPictures.BackgroundOf(looks[i])).At(UiAnchor.TopLeft, 0f, 0f, 580f, 326f);
            Load(card, i < looks.Length ? SeasonPictures.TitleOf(looks[i]) : SeasonPictures.Prizes)
                .At(UiAnchor.TopLeft, 24f, -20f, 200f, 200f);
        }
    }

    private static Image Load(UiRect card, string path)
    {
        Image image = UiKit.Shape(card, null, Color.White);
        // The image stays plain white until the callback delivers the sprite.
        SpriteLoaderHelper.LoadAsyncSprite(path, sprite => image.Sprite = sprite, PriorityLoad.Instant);
        return image;
    }
}
