using RaceSettings;
using Zorvik.Common.Player;

namespace Zorvik.AI;

/// <summary>Provides the driving profile of a rival with a given skill on the current difficulty.</summary>
public sealed class AiManager : Singleton<AiManager>
{
    /// <summary>The rivals' profiles, the weakest first.</summary>
    private readonly List<RuntimeAiProfile> _rtAiProfiles = [];

    private ISettingsProfile? _settings;
    private GameDifficulty? _raceDifficulty;

    /// <summary>The difficulty of the running race; null to use the player's.</summary>
    public GameDifficulty? RaceDifficulty
    {
        get => _raceDifficulty;
        set
        {
            if (_raceDifficulty == value)
                return;
            _raceDifficulty = value;
            LoadAiProfiles();
        }
    }

    public void UpdateAiProfile(float ratio, ref RuntimeAiProfile? profile) => FindProfile(ratio, ref profile);

    /// <summary>Interpolates between the two profiles that are nearest to the ratio.</summary>
    /// <param name="profile">Receives the result; null if the game has no profiles.</param>
    public void FindProfile(float ratio, ref RuntimeAiProfile? profile)
    {
        if (_rtAiProfiles.Count == 0 && DatabaseManager.TryGetInstance is { IsDatabaseLoaded: true })
            LoadAiProfiles();
        if (_rtAiProfiles.Count == 0)
        {
            profile = null;
            return;
        }
        int next = 0;
        while (next < _rtAiProfiles.Count - 1 && _rtAiProfiles[next].Ratio < ratio)
            next++;
        RuntimeAiProfile weaker = _rtAiProfiles[Math.Max(0, next - 1)];
        RuntimeAiProfile stronger = _rtAiProfiles[next];
        float t = weaker.Ratio == stronger.Ratio ? 1f : (ratio - weaker.Ratio) / (stronger.Ratio - weaker.Ratio);
        RuntimeAiProfile.Lerp(weaker, stronger, t, profile ??= new RuntimeAiProfile());
    }

    /// <summary>Loads the profiles for the current difficulty.</summary>
    public void LoadAiProfiles()
    {
        if (
            GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile is not { } player
            || DatabaseManager.TryGetInstance?.GetCatalog<RaceSettingsCatalog>()?.Description?.AiSettingsDescription is not { } settings
        )
            return;
        ClearAiProfiles();
        GameDifficulty difficulty = _raceDifficulty ?? player.GameDifficulty;
        foreach (AiProfile profile in settings.FindDifficultySettings(difficulty)?.AiProfiles ?? settings.AiProfiles)
            _rtAiProfiles.Add(new RuntimeAiProfile(profile));
        _rtAiProfiles.Sort(static (a, b) => a.Ratio.CompareTo(b.Ratio));
    }

    public void ClearAiProfiles() => _rtAiProfiles.Clear();

    /// <summary>Called each time the game's data has been loaded.</summary>
    public void OnDatabaseLoaded() => LoadAiProfiles();

    public void OnGameDifficultyChange(GameDifficulty difficulty)
    {
        ClearAiProfiles();
        LoadAiProfiles();
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (DatabaseManager.TryGetInstance is { } database)
        {
            database.LoadedEvent += OnDatabaseLoaded;
            if (database.IsDatabaseLoaded)
                LoadAiProfiles();
        }
        _settings = GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile;
        if (_settings is not null)
            _settings.GameDifficultyChangedEvent += OnGameDifficultyChange;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (_settings is not null)
            _settings.GameDifficultyChangedEvent -= OnGameDifficultyChange;
        if (DatabaseManager.TryGetInstance is { } database)
            database.LoadedEvent -= OnDatabaseLoaded;
    }
}
