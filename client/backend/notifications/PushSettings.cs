using Zorvik.Localization;

namespace Zorvik.Notifications;

/// <summary>The text of a notification, by its name.</summary>
[Storable]
public sealed class PushContent
{
    [Authored] internal string _pushUID = "";
    [Authored] internal LocalizedString _localizedMessage = new();

    public string PushUID => _pushUID;
    public string Message => _localizedMessage.Text;
}

/// <summary>Of what the game reminds players, and when.</summary>
public sealed class PushSettings : DataAsset
{
    [Authored] internal List<PushContent> _pushContents = [];

    // Hours after the player was there last.
    [Authored] internal float _shortConnectionReminder = 1f, _mediumConnectionReminder = 2f, _longConnectionReminder = 3f;

    // Hours before a championship begins or ends: when the player is told, and from when on it is too late for that.
    [Authored] internal int _championshipStartSoonHoursDelta = 2, _championshipEndsSoonHoursDelta = 24, _championshipEndsHoursDelta = 2;
    [Authored] internal int _championshipEndsCancelHoursDelta = 2, _championshipEndsSoonCancelHoursDelta = 24;

    public IReadOnlyList<PushContent> PushContents => _pushContents;
    public float ShortConnectionReminder => _shortConnectionReminder;
    public float MediumConnectionReminder => _mediumConnectionReminder;
    public float LongConnectionReminder => _longConnectionReminder;

    public int ChampionshipStartSoonHoursDelta => _championshipStartSoonHoursDelta;
    public int ChampionshipEndsSoonHoursDelta => _championshipEndsSoonHoursDelta;
    public int ChampionshipEndsHoursDelta => _championshipEndsHoursDelta;
    public int ChampionshipEndsCancelHoursDelta => _championshipEndsCancelHoursDelta;
    public int ChampionshipEndsSoonCancelHoursDelta => _championshipEndsSoonCancelHoursDelta;

    public PushContent? GetPushContent(string pushUID) => _pushContents.Find(content => content.PushUID == pushUID);
}

/// <summary>Texts that take the places of others.</summary>
public sealed record PushReplacementStringContainer(string[] Reserved, string[] Replacement)
{
    public PushReplacementStringContainer(string reserved, string replacement) : this([reserved], [replacement])
    {
    }

    /// <summary>What has no counterpart stays.</summary>
    public string Fill(string text)
    {
        foreach ((string reserved, string replacement) in Reserved.Zip(Replacement)) text = text.Replace(reserved, replacement, StringComparison.Ordinal);
        return text;
    }
}
