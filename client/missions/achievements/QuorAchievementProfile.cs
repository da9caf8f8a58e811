using Zorvik.Savegame;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Achievements;

/// <summary>How far the player is with an achievement. The device keeps it too.</summary>
public sealed class QuorAchievementProfile(string uid = "", bool unlocked = false) : ISavable
{
    private const string StoredUnlocked = "unlocked", StoredCompleted = "completed";

    private int _currentProgression;
    private bool _completed, _hidden;

    public string UID { get; set; } = uid;
    public bool Unlocked { get; set; } = unlocked;
    public bool ShouldBeDisplayed { get; set; } = true;
    public int CurrentProgression { get => _currentProgression; set => Keep(ref _currentProgression, value); }
    public bool Completed { get => _completed; set => Keep(ref _completed, value); }
    public bool Hidden { get => _hidden; set => Keep(ref _hidden, value); }

    /// <summary>Nothing is stored.</summary>
    public void _CleanHidden(bool hidden) => _hidden = hidden;

    public void SaveToStoredPrefs()
    {
        StoredPrefsHelper.SetInt(UID + "_progression", _currentProgression);
        StoredPrefsHelper.SetBool(UID + "_completed", _completed);
        StoredPrefsHelper.SetBool(UID + "_hidden", _hidden);
    }

    public void RestoreFromStoredPrefs()
    {
        if (StoredPrefsHelper.TryGetInt(UID + "_progression", out int progression)) _currentProgression = progression;
        if (StoredPrefsHelper.TryGetBool(UID + "_completed", out bool completed)) _completed = completed;
        if (StoredPrefsHelper.TryGetBool(UID + "_hidden", out bool hidden)) _hidden = hidden;
    }

    public JSONNode SaveToJSON(Savegame.Savegame.Param? param) => new JSONClass
    {
        [Keys.UID.Value] = UID, [StoredUnlocked] = JSONNode.Text(Unlocked), [StoredCompleted] = JSONNode.Text(_completed),
    };

    public bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param)
    {
        if (json?[Keys.UID.Value] is { } id) UID = id.AsText;
        if (json?[StoredUnlocked] is { } unlocked) Unlocked = unlocked.AsBool;
        if (json?[StoredCompleted] is { } completed) _completed = completed.AsBool;
        return true;
    }

    /// <summary>Servers list only what the player has earned.</summary>
    public bool SetFromJSON(JSONNode? achievementJson)
    {
        if (achievementJson?[Keys.UID.Value] is not { } id) return false;
        (UID, Unlocked, _completed) = (id.AsText, true, true);
        return true;
    }

    private void Keep<T>(ref T held, T value)
    {
        if (EqualityComparer<T>.Default.Equals(held, value)) return;
        held = value;
        SaveToStoredPrefs();
    }
}
