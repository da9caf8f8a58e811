using SeasonalContent;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;

/// <summary>Stores the player's progress in events, and the event and session that the player started last.</summary>
public abstract class KivoEventContainer
{
    protected const int None = -1;

    private IKivoEventDescription? _eventDescription;
    private GPEventSerie? _gpEventSerie;
    private GPEventSessionDescription? _gpEventSessionDescription;

    /// <summary>The profiles sent by the services, or null before any were received. The newest profile of an event comes last.</summary>
    public List<ISeasonalContentProfile>? SeasonalContentProfiles { get; set; }

    /// <summary>The event that the player started last; null if there is none.</summary>
    public IKivoEventDescription? CurrentEvent => _eventDescription;
    public int CurrentEventUID => _eventDescription?.UniqueID ?? None;
    public int CurrentSerieId => _gpEventSerie?.Id ?? None;
    public int CurSessionUID => _gpEventSessionDescription?.UniqueID ?? None;

    public void SetGPEventInfos(IKivoEventDescription? eventDescription, GPEventSerie? serie, GPEventSessionDescription? sessionDescription)
    {
        _eventDescription = eventDescription;
        _gpEventSerie = serie;
        _gpEventSessionDescription = sessionDescription;
    }

    /// <summary>Fills the list with the received profiles of one type.</summary>
    public void FindSeasonalContentProfiles<T>(ref List<T> profiles)
        where T : ISeasonalContentProfile
    {
        if (SeasonalContentProfiles is null)
            return;
        profiles.Clear();
        profiles.AddRange(SeasonalContentProfiles.OfType<T>());
    }

    /// <summary>Returns the last profile of a grand prix.</summary>
    public GPEventProfile? GetCurrentGPEventProfile(int gpEventProfileUID)
    {
        List<GPEventProfile> profiles = [];
        FindSeasonalContentProfiles(ref profiles);
        return GPEventHelper.GetKivoEventProfile(profiles, gpEventProfileUID);
    }

    public void AddSeasonalContentProfile(ISeasonalContentProfile? profile)
    {
        SeasonalContentProfiles ??= [];
        if (profile is not null)
            SeasonalContentProfiles.Add(profile);
    }

    /// <summary>Removes the profiles that were received before. Derived classes then read the new ones.</summary>
    public virtual void SetSeasonalContentsFromJSONArray(JSONArray? array) => SeasonalContentProfiles = null;

    public abstract GPEventSeasonProfile? GetEventSeasonProfile(int gpSeasonProfileUID);
    public abstract GPEventSeasonProfile? GetCurrentEventSeasonProfile();

    public virtual void Clear()
    {
        SetGPEventInfos(null, null, null);
        SeasonalContentProfiles = null;
    }

    protected void Log(string message) => Logger.Log(GetType().Name, message);

    protected void LogError(string message) => Logger.LogError(GetType().Name, message);
}
