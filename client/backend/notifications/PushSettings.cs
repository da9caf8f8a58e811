using Zorvik.Localization;

namespace Zorvik.Notifications;

/// <summary>The text of a notification, identified by its UID.</summary>
[Storable]
public sealed class PushContent
{
    [Authored]
    internal string _pushUID = "";

    [Authored]
    internal LocalizedString _localizedMessage = new();

    public string PushUID => _pushUID;
    public string Message => _localizedMessage.Text;
}

/// <summary>The reminders for players, and when they are sent.</summary>
public sealed class PushSettings : DataAsset
{
    [Authored]
    internal List<JobPushPromptCondition> _jobPushPrompts = [];

    [Authored]
    internal List<PvPEventPushPromptCondition> _pvpEventPushPrompts = [];

    [Authored]
    internal FirstRepairPromptCondition _firstRepairPrompt = new();

    [Authored]
    internal List<SpecificPushPrompt> _specificPrompts = [];

    /// <summary>Numbers of fulfilled conditions at which the player should be asked to allow notifications.</summary>
    [Authored]
    internal List<int> _opportunitiesSteps = [];

    [Authored]
    internal List<PushContent> _pushContents = [];

    // Reminders are sent this many hours before a championship ends or begins. If the player opens the map within the "Cancel" hours before the end,
    // the reminder is cancelled.
    [Authored]
    internal int _championshipEndsSoonHoursDelta = 1;

    [Authored]
    internal int _championshipEndsHoursDelta = 2;

    [Authored]
    internal int _championshipStartSoonHoursDelta = 1;

    [Authored]
    internal int _championshipEndsSoonCancelHoursDelta = 2;

    [Authored]
    internal int _championshipEndsCancelHoursDelta = 3;

    // Hours since the player's last visit.
    [Authored]
    internal int _shortConnectionReminderTime = 1;

    [Authored]
    internal int _mediumConnectionReminderTime = 2;

    [Authored]
    internal int _longConnectionReminderTime = 3;

    [Authored]
    internal LeaguePushSettings _leaguePushSettings = new();

    [Authored]
    internal EsportsPushSettings _esportsPushSettings = new();

    public IReadOnlyList<JobPushPromptCondition> JobPushPrompts => _jobPushPrompts;
    public IReadOnlyList<PvPEventPushPromptCondition> PvpEventPushPrompts => _pvpEventPushPrompts;
    public FirstRepairPromptCondition FirstRepairPrompt => _firstRepairPrompt;
    public IReadOnlyList<SpecificPushPrompt> SpecificPrompts => _specificPrompts;
    public IReadOnlyList<int> OpportunitiesSteps => _opportunitiesSteps;
    public IReadOnlyList<PushContent> PushContents => _pushContents;
    public LeaguePushSettings LeaguePushSettings => _leaguePushSettings;
    public EsportsPushSettings EsportsPushSettings => _esportsPushSettings;
    public int ChampionshipEndsSoonHoursDelta => _championshipEndsSoonHoursDelta;
    public int ChampionshipEndsHoursDelta => _championshipEndsHoursDelta;
    public int ChampionshipEndsSoonCancelHoursDelta => _championshipEndsSoonCancelHoursDelta;
    public int ChampionshipEndsCancelHoursDelta => _championshipEndsCancelHoursDelta;
    public int ChampionshipStartSoonHoursDelta => _championshipStartSoonHoursDelta;
    public int ShortConnectionReminderTime => _shortConnectionReminderTime;
    public int MediumConnectionReminderTime => _mediumConnectionReminderTime;
    public int LongConnectionReminderTime => _longConnectionReminderTime;

    /// <summary>Prompts whose conditions are always observed.</summary>
    internal IEnumerable<PushPromptCondition> Watched => [.. _jobPushPrompts, .. _pvpEventPushPrompts, _firstRepairPrompt];

    public PushContent? GetPushContent(string pushUID) => _pushContents.Find(content => content.PushUID == pushUID);

    /// <summary>Adds a notification with an empty text, unless there is one with this UID. For tools.</summary>
    public void AddNewPush(string pushUID)
    {
        if (GetPushContent(pushUID) is null)
            _pushContents.Add(new PushContent { _pushUID = pushUID });
    }
}

/// <summary>Settings for notifications about the end of a league season.</summary>
[Storable]
public sealed class LeaguePushSettings
{
    [Authored]
    internal float _pushHoursBeforeSeasonEnd = 12f;

    public float PushHoursBeforeSeasonEnd => _pushHoursBeforeSeasonEnd;
}

/// <summary>Settings for notifications about e-sports tournaments.</summary>
[Storable]
public sealed class EsportsPushSettings
{
    [Authored]
    internal float _preregistrationMinutesDelay = 5f; // Stored; nothing reads it.

    // Days.
    // Stored; nothing reads them.
    [Authored]
    internal int _eventEndsIn14DaysDelay = 14;

    [Authored]
    internal int _eventEndsIn7DaysDelay = 7;

    [Authored]
    internal int _eventEndsIn3DaysDelay = 3;

    [Authored]
    internal int _eventEndsIn2DaysDelay = 2;

    [Authored]
    internal int _eventEndsIn1DayDelay = 1;

    public float PreregistrationMinutesDelay => _preregistrationMinutesDelay;
    public int EventEndsIn14DaysDelay => _eventEndsIn14DaysDelay;
    public int EventEndsIn7DaysDelay => _eventEndsIn7DaysDelay;
    public int EventEndsIn3DaysDelay => _eventEndsIn3DaysDelay;
    public int EventEndsIn2DaysDelay => _eventEndsIn2DaysDelay;
    public int EventEndsIn1DayDelay => _eventEndsIn1DayDelay;
}

/// <summary>Placeholders and their replacements.</summary>
public sealed record PushReplacementStringContainer(string[] Reserved, string[] Replacement)
{
    public PushReplacementStringContainer(string reserved, string replacement)
        : this([reserved], [replacement]) { }

    /// <summary>Replaces the placeholders in a text. Those without a replacement stay.</summary>
    public string Fill(string text)
    {
        foreach ((string reserved, string replacement) in Reserved.Zip(Replacement))
            text = text.Replace(reserved, replacement, StringComparison.Ordinal);
        return text;
    }
}
