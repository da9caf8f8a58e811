/*
 * Fills the window from a UserMessage and reports how the player ended it. InitializeContent
 * stores the message and sets the texts, button and icon. The button handlers invoke the message's
 * callback, with true for the action and false for closing, and then let FullscreenMessageManager
 * remove the window. The first report clears the stored message, so a later one finds no callback.
 */
using Zorvik.Network;
using Zorvik.UI;

/// <summary>Shows a message's title, text and icon, and an optional button that opens a page.</summary>
public sealed class UserMessageContent : IFullscreenMessageContent
{
    [Authored]
    internal LocalizedRichText _messageTitle = null!;

    [Authored]
    internal LocalizedRichText _messageBody = null!;

    [Authored]
    internal LocalizedRichText _messageButtonText = null!;

    [Authored]
    internal Button _messageButton = null!;

    [Authored]
    internal Image _messageIcon = null!;

    private UserMessage? _message;

    public override void InitializeContent(IFullscreenMessage message)
    {
        _message = message as UserMessage;
        // Another message type or a null container closes the window without an answer: only the
        // callback given to DisplayMessage runs.
        if (_message?.Container is not { } container)
        {
            FullscreenMessageManager.Instance.CloseMessage();
            return;
        }
        _messageTitle.SetUniqueId(container.LocalizedTitle);
        _messageBody.SetUniqueId(container.LocalizedMessage);
        _messageButtonText.SetUniqueId(container.LocalizedButton);
        ShowButton();
        if (container.IconID.Length > 0)
            _messageIcon.Sprite = GetSpriteByID(container.IconID);
    }

    public override void EnableUI(bool enable)
    {
        base.EnableUI(enable);
        if (enable)
            ShowButton();
    }

    // Bound to the buttons.

    public void OnCloseButtonPressed()
    {
        CloseContent();
        FullscreenMessageManager.Instance.CloseMessage();
    }

    public void OnActionButtonPressed()
    {
        WebAddress.OpenPage(_message!.Container!.ActionURL);
        InvokeClosedCallback(closedByAction: true);
        FullscreenMessageManager.Instance.CloseMessage();
    }

    public override void CloseContent() => InvokeClosedCallback(closedByAction: false);

    /// <summary>
    /// Needs both a text and a page: a label with an empty URL leaves the button hidden.
    /// </summary>
    private void ShowButton() =>
        _messageButton.SceneObject.SetActive(_message?.Container is { LocalizedButton.Length: > 0, ActionURL.Length: > 0 });

    private void InvokeClosedCallback(bool closedByAction)
    {
        Action<bool>? callback = _message?.MessageClosedCallback;
        callback.Alive?.Invoke(closedByAction);
        _message = null;
    }
}
