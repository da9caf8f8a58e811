using System.Text;
using Purchase;
using Zorvik.UI;

/// <summary>The content of a message to the player.</summary>
public sealed class UserMessageContainer
{
    private readonly string _localizedTitle;
    private readonly string _localizedMessage;
    private readonly string _iconID;
    private readonly string _localizedButton;
    private readonly string _actionURL;

    /// <param name="localizedTitle">The ID of the title's text.</param>
    /// <param name="localizedMessage">The ID of the body's text.</param>
    /// <param name="iconID">Empty for the default icon.</param>
    /// <param name="localizedButton">The ID of the button's text. Empty for no button.</param>
    /// <param name="actionURL">The page that the button opens. Placeholders in it are replaced by their values.</param>
    public UserMessageContainer(string localizedTitle, string localizedMessage, string iconID, string localizedButton, string actionURL)
    {
        _localizedTitle = localizedTitle;
        _localizedMessage = localizedMessage;
        _iconID = iconID;
        _localizedButton = localizedButton;
        _actionURL = ReplaceReservedTokens(actionURL);
    }

    public string LocalizedTitle => _localizedTitle;
    public string LocalizedMessage => _localizedMessage;
    public string IconID => _iconID;
    public string LocalizedButton => _localizedButton;
    public string ActionURL => _actionURL;

    public override string ToString() =>
        new StringBuilder("UserMessage")
            .Append($"\n LocalizedTitle: {_localizedTitle}")
            .Append($"\n LocalizedMessage: {_localizedMessage}")
            .Append($"\n IconID: {(_iconID.Length > 0 ? _iconID : "Use default icon")}")
            .Append($"\n LocalizedButton: {(_localizedButton.Length > 0 ? _localizedButton : "No localizationID provided")}")
            .Append($"\n ActionURL: {(_actionURL.Length > 0 ? _actionURL : "No URL provided")}")
            .ToString();

    /// <summary>Replaces the placeholders. The link contains the player's id on the server, never their login.</summary>
    private static string ReplaceReservedTokens(string link)
    {
        Zorvik.Common.Player.IPlayerProfile? player = GameManager.TryGetInstance?.PlayerProfile;
        return link.Replace(UserMessagesManager.ZV_USER_ID, Uri.EscapeDataString(player?.ServerUID ?? ""))
            .Replace(UserMessagesManager.ZV_DEVICE, Uri.EscapeDataString(Device.Model))
            .Replace(UserMessagesManager.ZV_PAYER, PurchaseHelper.HasMadeRealPurchase(player) ? "true" : "false");
    }
}

/// <summary>A message to the player, ready to be displayed.</summary>
/// <param name="container">The message's content.</param>
/// <param name="messageClosedCallback">Called with whether the player pressed the message's button instead of closing it.</param>
public sealed class UserMessage(
    FullscreenMessageManager.MessageType messageType,
    UserMessageContainer? container,
    Action<bool>? messageClosedCallback
) : IFullscreenMessage(messageType, UIFullscreenMessage.DisplayMode.None)
{
    public UserMessageContainer? Container { get; } = container;
    public Action<bool>? MessageClosedCallback { get; } = messageClosedCallback;
}
