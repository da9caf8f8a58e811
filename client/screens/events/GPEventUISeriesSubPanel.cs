using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>One grand prix: its track, what has been driven of it and what comes next.</summary>
public sealed class GPEventUISeriesSubPanel : IGPEventUISubPanel
{
    [Authored] internal MainMenuUITrackData _trackData = null!;
    [Authored] internal GrandPrixEntry _entry = null!;

    /// <summary>Qualifying and the two parts of the race.</summary>
    [Authored] internal GPEventSessionRow[] _sessions = [];

    private GPEventDescription? _grandPrix;

    public GPEventDescription? GrandPrix => _grandPrix;

    public void Choose(GPEventDescription grandPrix) => _grandPrix = grandPrix;

    public override void Open(EventMainMenu menu, KivoEventAgent? agent)
    {
        base.Open(menu, agent);
        if (_grandPrix is null) return;
        KivoTrack? track = _grandPrix.GetFirstTrack(out _);
        _trackData.Initialize(track);
        _entry.Show(track, _grandPrix);
        GPEventProfile? profile = GPEventManager.Instance.GetCurrentGPEventProfile(_grandPrix.UniqueID);
        (GPEventSerie Serie, int Session)[] sessions = [.. _grandPrix.GPEventSeries.SelectMany(static serie => serie.SessionUIDs, static (serie, uid) => (serie, uid))];
        for (int i = 0; i < _sessions.Length; i++)
        {
            _sessions[i].SceneObject.SetActive(i < sessions.Length);
            if (i < sessions.Length) _sessions[i].Show(sessions[i].Session, profile?.GetSerieProfile(sessions[i].Serie.Id), isFirst: i == 0);
        }
    }

    /// <summary>The way back from there leads here again.</summary>
    public void Drive()
    {
        UIMainMenu.SetInitialPanelToDisplay(InitialPanelType.Event);
        _entry.Begin();
    }
}
