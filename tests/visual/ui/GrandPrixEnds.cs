/*
 * Stages the end-of-race panel of a grand prix for a qualification or a race, with different
 * outcomes. Show in the base class picks the first grand prix of the catalog, sets up the event
 * manager and a race mode for the first session of the wanted series, and then calls End.
 * Subclasses choose the series through Kind and write the outcome in End: the scores, the reward
 * points and whether the line was crossed. Show then hands the result to the mode and opens the
 * panel from it.
 */
using Database;
using RaceData;
using SeasonalContent;
using Zorvik.Assets.Screens;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Visual;

/// <summary>The end of a grand prix session.</summary>
public abstract class GrandPrixEnd : RaceEnd
{
    public override float ScreenshotTime => 9f;

    protected abstract GPEventSerieType Kind { get; }

    protected sealed override void Show()
    {
        var catalog = DatabaseManager.Instance.GetCatalog<SeasonalContentCatalog>()!;
        GPEventDescription grandPrix = catalog.ContentsDescriptions.OfType<GPEventDescription>().First();
        GPEventSerie serie = grandPrix.GetFirstSerieByType(Kind)!;
        GPEventSessionDescription session = serie.GetGPEventSessionDescriptionByIndex(0)!;
        // An existing manager is reused, so its container is cleared before it gets this session.
        GPEventManager events = GPEventManager.TryGetInstance ?? new SceneObject("Events").AddComponent<GPEventManager>();
        events.KivoEventContainer.Clear();
        // The season must be current before the profiles are added, because the season profile is
        // joined under GetCurSeasonID.
        events.SetCurSeason(events.FindSeason(grandPrix)!);
        events.KivoEventContainer.SetGPEventInfos(grandPrix, serie, session);
        events.AddSeasonalContentProfile(Joined<GPEventSeasonProfile>(events.GetCurSeasonID()));
        events.AddSeasonalContentProfile(Joined<GPEventProfile>(grandPrix.UniqueID));

        var mode = new SceneObject("Session").AddComponent<GrandPrixRaceMode>();
        mode.FindCatalogs();
        KivoRace race = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.FindRace(session.RaceUID);
        // The mode needs its race and segment before it is asked for the objective below.
        mode.Data = new RaceModeData(null, race, segmentType: GPEventManager.ComputeSegmentType(serie, session));
        var result = new GrandPrixRewardsHolder();
        float goal = mode.GetObjectiveValue();
        result.SetObjectiveType(Kind == GPEventSerieType.Race ? KivoEventObjectiveType.Rank : KivoEventObjectiveType.Time);
        result.SetObjectiveScore(goal);
        End(mode, result, goal);
        mode.SetRewardsHolder(result);

        // The template is built under an inactive object, so it stays inactive itself; the panel
        // used is the one in the clone.
        var asleep = new SceneObject("Template");
        asleep.SetActive(false);
        var panel = (GrandPrixEndRacePanel)
            Engine.EngineObject.Clone(GrandPrixResultScreen.Make(asleep)).GetComponent<KivoRaceModeUI>()!.EndRacePanel;
        panel.Initialize(mode);
        // End decides this: a subclass that leaves HasCrossedEndLine false gets the panel of a
        // player who gave up.
        panel.Show(mode.HasCrossedEndLine ? FinishState.RaceComplete : FinishState.PlayerGaveUp);
    }

    /// <summary>
    /// Builds a profile from JSON that holds nothing but the description's ID, which links the two.
    /// </summary>
    private static T Joined<T>(int description)
        where T : IKivoEventProfile, new()
    {
        var profile = new T();
        profile.SetFromJSON(new JSONClass { [Keys.SeasonalContentDescriptionUID.Value] = JSONNode.Text(description) });
        return profile;
    }

    /// <param name="goal">The objective: seconds in a qualification, a position in a race.</param>
    protected abstract void End(GrandPrixRaceMode mode, GrandPrixRewardsHolder result, float goal);
}

internal sealed class QualifyingEnd : GrandPrixEnd
{
    public override string Shows => "a qualifying lap that was fast enough";
    protected override GPEventSerieType Kind => GPEventSerieType.Qualification;

    protected override void End(GrandPrixRaceMode mode, GrandPrixRewardsHolder result, float goal)
    {
        mode.HasCrossedEndLine = true;
        result.SetPlayerScore(goal - 0.42f);
        // The sectors are a second apart around a third of the lap, so their sum is still the
        // score: for a goal of 90, the lap is 89.58 and the sectors are 28.86, 29.86 and 30.86.
        for (int i = 0; i < 3; i++)
            result.SetPlayerSectorTime(i, (goal - 0.42f) / 3f + i - 1f);
        result.RerwardPoints = mode.GetRewardPointsQualif(goal - 0.42f);
    }
}

internal class GrandPrixRaceEnd : GrandPrixEnd
{
    public override string Shows => "the first laps of a grand prix, with points for position and time";
    protected override GPEventSerieType Kind => GPEventSerieType.Race;

    protected override void End(GrandPrixRaceMode mode, GrandPrixRewardsHolder result, float goal)
    {
        mode.HasCrossedEndLine = true;
        result.SetPlayerScore(2f);
        // A race has two results: position 2 is the score, and the time, 1.24 below the secondary
        // objective, is the sub-score. Both count for the points.
        float time = mode.GetObjectiveSubValue() - 1.24f;
        result.SetPlayerSubScore(time);
        result.RerwardPoints = mode.GetRewardPointsRace(2f, time);
    }
}

internal sealed class GrandPrixPointless : GrandPrixRaceEnd
{
    public override string Shows => "the first laps of a grand prix without any points";

    protected override void End(GrandPrixRaceMode mode, GrandPrixRewardsHolder result, float goal)
    {
        mode.HasCrossedEndLine = true;
        // Use a position and a time that get no points.
        result.SetPlayerScore(30f);
        result.SetPlayerSubScore(mode.GetObjectiveSubValue() + 60f);
    }
}

internal sealed class GrandPrixGivenUp : GrandPrixRaceEnd
{
    public override string Shows => "a grand prix race that the player has given up";

    protected override void End(GrandPrixRaceMode mode, GrandPrixRewardsHolder result, float goal) { }
}
