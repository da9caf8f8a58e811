using SeasonalContent;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;

/// <summary>Holds how far the player has come in events, and which part of which one is being driven.</summary>
public abstract class KivoEventContainer
{
    protected const int None = -1;

    private IKivoEventDescription? _eventDescription;
    private GPEventSerie? _gpEventSerie;
    private GPEventSessionDescription? _gpEventSessionDescription;

    /// <summary>As the services told it. An event that was begun anew has several, the oldest first. None before anything was told.</summary>
    public List<ISeasonalContentProfile>? SeasonalContentProfiles { get; set; }

    /// <summary>None outside of an event.</summary>
    public IKivoEventDescription? CurrentEvent => _eventDescription;
    public int CurrentEventUID => _eventDescription?.UniqueID ?? None;
    public int CurrentSerieId => _gpEventSerie?.Id ?? None;
    public int CurSessionUID => _gpEventSessionDescription?.UniqueID ?? None;

    public void SetGPEventInfos(IKivoEventDescription? eventDescription, GPEventSerie? serie, GPEventSessionDescription? sessionDescription) =>
        (_eventDescription, _gpEventSerie, _gpEventSessionDescription) = (eventDescription, serie, sessionDescription);

    /// <summary>Before anything was told the list stays as it is.</summary>
    public void FindSeasonalContentProfiles<T>(ref List<T> profiles) where T : ISeasonalContentProfile
    {
        if (SeasonalContentProfiles is null) return;
        profiles.Clear();
        profiles.AddRange(SeasonalContentProfiles.OfType<T>());
    }

    /// <summary>The last one counts.</summary>
    public GPEventProfile? GetCurrentGPEventProfile(int gpEventProfileUID)
    {
        List<GPEventProfile> profiles = [];
        FindSeasonalContentProfiles(ref profiles);
        return GPEventHelper.GetKivoEventProfile(profiles, gpEventProfileUID);
    }

    public void AddSeasonalContentProfile(ISeasonalContentProfile? profile)
    {
        SeasonalContentProfiles ??= [];
        if (profile is not null) SeasonalContentProfiles.Add(profile);
    }

    /// <summary>Takes the place of all that was told before.</summary>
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
