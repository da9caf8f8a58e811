using Zorvik.Kivo.Catalogs;

namespace Zorvik.Kivo.UI;

/// <summary>Lists the tracks in the order in which they are unlocked, with the player's records.</summary>
public sealed class UIProfileTrackRecords : Component
{
    /// <summary>Template for each track.</summary>
    [Authored]
    internal UIProfileRaceStats _raceStatsTemplate = null!;

    [Authored]
    internal Transform _parent = null!;

    private readonly List<(int League, KivoTrack Track)> _allTrackswithLeague = [];

    /// <param name="caller">Runs the routines that load the pictures.</param>
    public void InitializeTrackRecords(Component caller)
    {
        GatherTracks();
        for (int i = _parent.ChildCount - 1; i >= 0; i--)
            EngineObject.Destroy(_parent.GetChild(i).SceneObject);
        foreach ((int league, KivoTrack track) in _allTrackswithLeague)
        {
            UIProfileRaceStats row = EngineObject.Clone(_raceStatsTemplate, _parent);
            row.Name = $"{track.Name}_RaceInfoDisplay";
            row.SceneObject.SetActive(true);
            row.InitTrack(track, league, caller);
        }
    }

    /// <summary>Collects the tracks, each with the league that unlocks it. The lowest league has the highest number.</summary>
    private void GatherTracks()
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>() is not { } catalog)
            return;
        foreach (KivoRaceEvent raceEvent in catalog.RaceEvents.Values)
        {
            foreach (int id in raceEvent.RacesUIDs)
            {
                if (
                    !catalog.Races.TryGetValue(id, out KivoRace? race)
                    || !catalog.Tracks.TryGetValue(race.TrackUID, out KivoTrack? track)
                    || !track.AllowInBuild
                )
                    continue;
                int league = raceEvent.MinimumLeagueID;
                int index = _allTrackswithLeague.FindIndex(entry => entry.Track.UniqueID == track.UniqueID);
                if (index < 0)
                    _allTrackswithLeague.Add((league, track));
                else
                    _allTrackswithLeague[index] = (Math.Max(league, _allTrackswithLeague[index].League), track);
            }
        }
        _allTrackswithLeague.Sort(static (a, b) => b.League.CompareTo(a.League));
    }
}
