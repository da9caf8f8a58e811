using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.UI;

namespace Zorvik.Assets.WorldMap;

/// <summary>Images of the cars that are sold at a discount after an event. The offer and its banner show the same image.</summary>
internal sealed class CarEventOffer : ContentPiece
{
    public static string ImageOf(TeamPlan team) => $"Lent{ChampionshipSlides.CarOf(team)}";

    public override void Build(ContentOutput content)
    {
        foreach (TeamPlan team in MapRecords.SoldTeams)
        {
            foreach (string folder in new[] { DiscountPanel.MainImageFolder, DiscountPanel.BannerFolder })
            {
                Texture texture = ChampionshipSlides.Photograph(team, ImageOf(team), content);
                content.Resource(
                    folder + texture.Name,
                    texture,
                    new Sprite(texture, new Rect(0f, 0f, texture.Width, texture.Height), new Vector2(0.5f, 0.5f)) { Name = texture.Name }
                );
            }
        }
    }
}
