using System.Globalization;

namespace Support;

/// <summary>A help desk inside the game. Desktops have none, so callers must work without it.</summary>
public interface IHelpShiftApiPlatform
{
    IHelpDeskCampaigns Campaigns { get; }

    /// <param name="callbackObjectName">The object that is notified of responses. Empty for none.</param>
    void InstallSDK(Dictionary<string, object?> configuration, string callbackObjectName);

    void Login(string identifier, string name);
    void SetMetadata(Dictionary<string, object?> metadata);
    void SetLanguage(string code);

    /// <summary>Registers the token with which the help desk sends messages to the player's device.</summary>
    void RegisterDeviceToken(string token);

    void ShowFAQ(Dictionary<string, object?> parameters);
    void ShowSingleFAQ(string section, Dictionary<string, object?> parameters);
    void ShowConversation(Dictionary<string, object?> parameters);
    void RequestUnreadMessages();
    IReadOnlyList<HelpDeskMessage> ReadInbox();
    void DeleteMessage(string identifier);
}

/// <summary>Messages from the help desk to players with certain properties.</summary>
public interface IHelpDeskCampaigns
{
    void ShowInbox(Dictionary<string, object> configuration);
    void RequestUnreadMessagesCount();

    /// <param name="value">An integer, a text, a Boolean or a date.</param>
    void AddProperty(string name, object value);
    void AddProperties(Dictionary<string, object> parameters);
}

/// <param name="CreatedAt">Seconds since 1970.</param>
public sealed record HelpDeskMessage(string Identifier, string Title, double CreatedAt, bool HasExpiry)
{
    public string Type { get; init; } = "";

    /// <summary>Seconds since 1970.</summary>
    public double ExpiresAt { get; init; }
    public bool IsSeen { get; init; }
    public bool IsRead { get; init; }
    public string CoverImage { get; init; } = "";
    public string IconImage { get; init; } = "";

    /// <summary>The player's possible actions.</summary>
    public IReadOnlyList<HelpDeskAction> Actions { get; init; } = [];

    public override string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"""
            {Type} ID: {Identifier}
            Campaign: {Title}
            Created at: {CreatedAt}
            Has Expiry: {HasExpiry}
            Expiry TS: {ExpiresAt}
            Seen: {IsSeen}
            Read: {IsRead}

            """
        ) + (Actions is [var first, ..] ? $"Action Type: {first.Type}\nCompletion: {first.CompletesGoal}\n" : "");
}

/// <summary>A button below a message.</summary>
public sealed record HelpDeskAction(string Title, string Data, string TitleColor, string Type, bool CompletesGoal);
