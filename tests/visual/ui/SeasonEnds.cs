using Zorvik.Assets.Screens;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.MainMenu.UI;
using static Zorvik.Kivo.Player.KivoPlayerRanking;

namespace Zorvik.Visual;

internal sealed class EliteSeasonEnd : GameScreen
{
    public override string Shows => "How a season of the elite league ended for the player";

    protected override void Show()
    {
        SeasonPopups.AddEliteReward(Place.SceneObject, Place);
        Place.GetComponentInChildren<EliteLeagueRewardPopup>(includeInactive: true)!.OpenEliteResultPanel("2026", new EliteSeasonResult(2, 3120, 48));
    }
}

internal sealed class NewSeasonCars : GameScreen
{
    public override string Shows => "A new season, and the cars that come with it";

    protected override void Show() => SeasonPopups.MakeCarConversion(Place).Show();
}
