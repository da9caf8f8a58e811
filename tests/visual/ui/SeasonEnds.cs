/*
 * Opens the windows that end or start a season, with fixed results. The scenes of the elite league
 * add EliteSeasonWindow to Place and enter its RewardPopup through different methods, depending on
 * the panel they want. The last two scenes open windows of their own, from ChampionWindow and
 * SeasonPopups.
 */
using Zorvik.Assets.Screens;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using static Zorvik.Kivo.Player.KivoPlayerRanking;

namespace Zorvik.Visual;

internal sealed class EliteSeasonEnd : GameScreen
{
    public override string Shows => "the player's result in a season of the elite league";

    protected override void Show() =>
        EliteSeasonWindow.Add(Place.SceneObject, Place).RewardPopup.OpenSeasonEnd("2026-5", new EliteSeasonResult(2, 7310, 48));
}

internal sealed class EliteSeasonPrize : GameScreen
{
    public override string Shows => "the rewards for a season of the elite league";

    protected override void Show()
    {
        EliteLeagueRewardPopup popup = EliteSeasonWindow.Add(Place.SceneObject, Place).RewardPopup;
        popup.OpenSeasonEnd("2026-5", new EliteSeasonResult(2, 7310, 48));
        // The rewards come after the result, so this opens the same result as EliteSeasonEnd and
        // closes it at once to get to them.
        popup._resultPopup.Close();
    }
}

internal sealed class EliteSeasonPrizes : GameScreen
{
    public override string Shows => "the rewards for each tier of the elite league";

    protected override void Show() => EliteSeasonWindow.Add(Place.SceneObject, Place).RewardPopup.OpenRewardDetailsPanelByLeagueIndex(2);
}

internal sealed class EliteSeasonStart : GameScreen
{
    public override string Shows => "the player's starting position in a new season of the elite league";

    protected override void Show()
    {
        // Set before the window is made, so that the reset panel finds these points. It changes
        // the current profile itself, which must exist.
        KivoPlayerProfile.Current!.Ranking.CupsPoints = 6400;
        EliteLeagueRewardPopup popup = EliteSeasonWindow.Add(Place.SceneObject, Place).RewardPopup;
        // Opening prepares the panel in the popup, and only then is the panel itself shown.
        popup.OpenResetPanel();
        popup._resetPanel.Show();
    }
}

internal sealed class ChampionOfTheMonth : GameScreen
{
    public override string Shows => "how the elite league determines its champion";

    protected override void Show() => ChampionWindow.Add(Place).Show();
}

internal sealed class NewSeasonCars : GameScreen
{
    public override string Shows => "a new season and its cars";

    protected override void Show() => SeasonPopups.MakeCarConversion(Place).Show();
}
