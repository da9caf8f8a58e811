using Zorvik.Localization;

namespace Zorvik.Kivo.Event;

public enum GPEventSerieType : byte
{
    Practice = 0,
    Qualification = 1,
    Race = 2,
}

/// <summary>One weekend of a grand-prix season.</summary>
public sealed class GPEventDescription(string name)
{
    internal LocalizedString? _localizedName;
    internal List<GPEventSerie> _gpEventSeries = [];

    public string Name => name;

    /// <summary>The plain name where there is none in the player's language.</summary>
    public string LocalizedName => _localizedName?.Text is { Length: > 0 } text ? text : name;

    public GPEventSerie? GetSerieById(int id) => _gpEventSeries.Find(serie => serie.Id == id);
}

/// <summary>A practice, a qualification or a race, in one or more sessions.</summary>
public sealed class GPEventSerie(int id, GPEventSerieType serieType, List<int> sessionUIDs)
{
    public int Id => id;
    public GPEventSerieType SerieType => serieType;

    /// <summary>-1 for a session of another series.</summary>
    public int GetGPEventSessionDescriptionIndex(int sessionUID) => sessionUIDs.IndexOf(sessionUID);
}

/// <summary>Knows where in a grand prix the player is.</summary>
public sealed class GPEventManager : Singleton<GPEventManager>
{
    /// <summary>None outside of a grand prix.</summary>
    public GPEventDescription? CurrentEvent { get; internal set; }
    public int CurrentSerieId { get; internal set; } = -1;
    public int CurSessionUID { get; internal set; } = -1;
}
