using Zorvik.Savegame;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Achievements;

/// <summary>The player's progress in an achievement. Also stored on the device.</summary>
public sealed class QuorAchievementProfile(string uid = "", bool unlocked = false) : ISavable
{
    private const string StoredUnlocked = "unlocked";
    private const string StoredCompleted = "completed";
    private const string Progression = "_progression";
    private const string Completion = "_completed";
    private const string Hiding = "_hidden";

    private int _currentProgression;
    private bool _completed;
    private bool _hidden;

    public string UID { get; set; } = uid;

    /// <summary>The player's public id. It separates the progress of several players on one device.</summary>
    public string Owner { get; set; } = "";
    public bool Unlocked { get; set; } = unlocked;
    public bool ShouldBeDisplayed { get; set; } = true;
    public int CurrentProgression
    {
        get => _currentProgression;
        set => SetAndSave(ref _currentProgression, value);
    }

    public bool Completed
    {
        get => _completed;
        set => SetAndSave(ref _completed, value);
    }

    public bool Hidden
    {
        get => _hidden;
        set => SetAndSave(ref _hidden, value);
    }

    /// <summary>Sets the value without storing it.</summary>
    public void _CleanHidden(bool hidden) => _hidden = hidden;

    private string StoredName => Owner + UID;

    public void SaveToStoredPrefs()
    {
        StoredPrefsHelper.SetInt(StoredName + Progression, _currentProgression);
        StoredPrefsHelper.SetBool(StoredName + Completion, _completed);
        StoredPrefsHelper.SetBool(StoredName + Hiding, _hidden);
    }

    /// <summary>Reads the progress that is stored on the device. Keeps the current progress if it's higher.</summary>
    public void RestoreFromStoredPrefs()
    {
        Restore(StoredName);
        // Data of older versions isn't separated by player. Assign it to the first player who signs in.
        if (Owner.Length == 0 || !StoredPrefsHelper.TryGetInt(UID + Progression, out _))
            return;
        Restore(UID);
        ReadOnlySpan<string> formerKeys = [Progression, Completion, Hiding];
        foreach (string former in formerKeys)
            StoredPrefsHelper.DeleteKey(UID + former);
        SaveToStoredPrefs();
    }

    private void Restore(string name)
    {
        if (StoredPrefsHelper.TryGetInt(name + Progression, out int progression))
            _currentProgression = Math.Max(_currentProgression, progression);
        if (StoredPrefsHelper.TryGetBool(name + Completion, out bool completed))
            _completed |= completed;
        if (StoredPrefsHelper.TryGetBool(name + Hiding, out bool hidden))
            _hidden = hidden;
    }

    public JSONNode SaveToJSON(Savegame.Savegame.Param? param) =>
        new JSONClass
        {
            [Keys.UID.Value] = UID,
            [StoredUnlocked] = JSONNode.Text(Unlocked),
            [StoredCompleted] = JSONNode.Text(_completed),
        };

    public bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param)
    {
        if (json?[Keys.UID.Value] is { } id)
            UID = id.AsText;
        if (json?[StoredUnlocked] is { } unlocked)
            Unlocked = unlocked.AsBool;
        if (json?[StoredCompleted] is { } completed)
            _completed = completed.AsBool;
        return true;
    }

    /// <summary>Reads an achievement from the backend, which only lists those whose reward was given.</summary>
    public bool SetFromJSON(JSONNode? achievementJson)
    {
        if (achievementJson?[Keys.UID.Value] is not { } id)
            return false;
        UID = id.AsText;
        Unlocked = true;
        _completed = true;
        return true;
    }

    private void SetAndSave<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        SaveToStoredPrefs();
    }
}
