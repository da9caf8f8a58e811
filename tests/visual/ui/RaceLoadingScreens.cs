/*
 * Shows the loading screen for a single race, a duel and a grand prix session. Each subclass first
 * creates the objects that its mode needs, such as a match maker with a rival, and then calls
 * ShowLoading. That pushes a game mode with the race onto the stack of the game manager and only
 * then starts the transition. The transition itself is given just the mode and the pictures, so
 * the race has to be on the stack by then.
 */
using RaceData;
using Transitions;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Series;
using Zorvik.Assets.Startup;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using static GameManager;

namespace Zorvik.Visual;

/// <summary>The loading screen on the way to a race.</summary>
public abstract class RaceLoadingScreen : GameScreen
{
    /// <summary>Sets the game up as if it were loading a race.</summary>
    public static void Prepare(DunvikGameModes mode, int race, SegmentType segment)
    {
        // The race must be in the catalog, since a missing one makes the lookup throw.
        KivoRace found = Database.DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.Races[race];
        // Nothing here takes the mode off the stack again, so a second call puts another one on
        // top.
        GameManager.Instance._stackedGameModes.Push(new GameModeRuntimeData("", mode, new RaceModeData(null, found, segmentType: segment)));
    }

    protected void ShowLoading(DunvikGameModes mode, string pictures, int race, SegmentType segment)
    {
        Prepare(mode, race, segment);
        SceneObject screen = Engine.EngineObject.Clone(
            LoadShipped<SceneObject>("gui/prefabs/common/transitions/transitionmenubundle"),
            Place
        );
        screen.GetComponent<UITransitionMenu>()!.InitializeTransition(LoadingScreen.MakeTransition("Race", mode, pictures));
    }
}

internal sealed class SingleRaceLoading : RaceLoadingScreen
{
    public override string Shows => "the loading screen of a single race: the circuit, its facts and the player";

    protected override void Show() =>
        ShowLoading(DunvikGameModes.Single, RaceLoading.Single, SeriesIds.SingleRaces + 2, SegmentType.RaceStart);
}

internal sealed class DuelLoading : RaceLoadingScreen
{
    public override string Shows => "the loading screen of a duel: the circuit, the player and the rival";

    protected override void Show()
    {
        var rival = new KivoPublicPlayerProfile();
        rival.SetFromJSON(Describe("Wolfgang Brandstetter", 2511, 0.34f, 29035, 88, 25633, "DE"));
        // The match maker has to be in the state of a finished search, with its opponent set,
        // before the loading screen starts.
        MatchMaker maker = new SceneObject("Match maker").AddComponent<MatchMaker>();
        maker.Status = MatchMakerStatus.Found;
        maker.OpponentProfile = rival;
        ShowLoading(DunvikGameModes.Duel, RaceLoading.Duel, SeriesIds.DuelRaces, SegmentType.Overtaking);
    }
}

internal sealed class GrandPrixLoading : RaceLoadingScreen
{
    public override string Shows => "the loading screen of a grand prix session";

    protected override void Show()
    {
        // This one object is both an entry in the event's list and the current series below. Its
        // session ID has to match that of the session description passed with it. The start date
        // lies far in the past, so the series has already begun.
        var qualifying = new GPEventSerie(1, DateTime.UnixEpoch)
        {
            _serieType = GPEventSerieType.Qualification,
            _sessionUIDs = [SeriesIds.QualifyingSessions],
        };
        new SceneObject("Grand prix")
            .AddComponent<GPEventManager>()
            .KivoEventContainer.SetGPEventInfos(
                new GPEventDescription(SeriesIds.GrandPrixEvents) { _name = "Karsholm Grand Prix", _gpEventSeries = [qualifying] },
                qualifying,
                new GPEventSessionDescription(SeriesIds.QualifyingSessions)
            );
        ShowLoading(DunvikGameModes.GrandPrix, RaceLoading.GrandPrix, SeriesIds.GrandPrixRaces, SegmentType.Qualifying);
    }
}
