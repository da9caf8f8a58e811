using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.UI;

namespace Zorvik.Assets.WorldMap;

/// <summary>
/// The images for offers that sell the car of an event at a discount. Each car has one for the offer's panel and one for the map's banner.
/// </summary>
internal sealed class CarEventOffer : ContentPiece
{
    public static string ImageOf(TeamPlan team) => $"Lent{ChampionshipSlides.CarOf(team)}";

    public override void Build(ContentOutput content)
    {
        foreach (TeamPlan team in SeriesTeams.All.Take(MapRecords.DealerCars))
        {
            foreach (string folder in (string[])[DiscountPanel.MainImageFolder, DiscountPanel.BannerFolder])
            {
                Texture texture = ChampionshipSlides.Photograph(team, ImageOf(team), content);
                content.Resource(folder + texture.Name, texture, new Sprite(texture, new Rect(0f, 0f, texture.Width, texture.Height), new Vector2(0.5f, 0.5f)) { Name = texture.Name });
            }
        }
    }
}
