using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.WorldMap;

/// <summary>The picture of the last offer of a lent car, large and on the map's banner.</summary>
internal sealed class CarEventOffer : ContentPiece
{
    public const string ImageName = "LentCar";

    private const int Width = 312, Height = 136;

    public override void Build(ContentOutput content)
    {
        foreach (string folder in (string[])[DiscountPanel.MainImageFolder, DiscountPanel.BannerFolder])
        {
            Texture texture = Picture.Draw(ImageName, Width, Height, static canvas => ChampionshipSlides.DrawCar(canvas, UiStyle.Accent));
            content.Resource(folder + ImageName, texture, new Sprite(texture, new Rect(0f, 0f, Width, Height), new Vector2(0.5f, 0.5f)) { Name = ImageName });
        }
    }
}
