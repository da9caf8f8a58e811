using Zorvik.Localization;

namespace MessageBoard;

public enum DialogTextPart
{
    Body = 0,
    Buttons = 1,
    Title = 2,
}

/// <summary>The meaning of a button for the caller.</summary>
public enum DialogButtonResult
{
    Confirm = 0,
    Cancel = 1,
    Other = 2,
}

/// <summary>The background of a button in a dialog.</summary>
public enum ButtonBackground
{
    Default = 0,
    None_Confirm = 1,
    None_Cancel = 2,
    CashShop = 3,
    Next = 4,
    Share = 5,
    FacebookConnect = 6,
    GameCenterConnect = 7,
    GooglePlayConnect = 8,
}

/// <summary>The platforms on which a button is displayed.</summary>
[Flags]
public enum PlatformVisibility
{
    Android = 1,
    iOS = 2,
    tvOS = 4,
    Standalone = 8,
    Everything = 16,
}

/// <summary>The icon beside the text of a dialog.</summary>
public enum BodyIcon
{
    None = 0,
    Alert = 1,
    Cancel = 2,
    Destroy = 3,
    Dollar = 4,
    FastTracking = 5,
    SocialEngineerCooldown = 6,
    SocialEngineerWorking = 7,
    Gold = 8,
    Info = 9,
    NewCar = 10,
    Padlock = 11,
    Premium = 12,
    Question = 13,
    Rewind = 14,
    Success = 15,
    Ticket = 16,
    League = 17,
    Facebook = 18,
    FacebookIn = 19,
    FacebookOut = 20,
    GameCenter = 21,
    GameCenterIn = 22,
    GameCenterOut = 23,
    GooglePlay = 24,
    GooglePlayIn = 25,
    GooglePlayOut = 26,
    KivoTickets = 27,
    KivoResourcePoints = 28,
}

[Storable]
public sealed class MessageBoardButton
{
    [Authored]
    internal ButtonBackground _buttonIcon = ButtonBackground.None_Confirm;

    [Authored]
    internal DialogButtonResult _result = DialogButtonResult.Cancel;

    [Authored]
    internal LocalizedString _localizedText = new();

    [Authored]
    internal PlatformVisibility _visibility = PlatformVisibility.Everything;

    public MessageBoardButton() { }

    public MessageBoardButton(DialogButtonResult result) => _result = result;

    public MessageBoardButton(DialogButtonResult result, ButtonBackground buttonIcon)
        : this(result) => _buttonIcon = buttonIcon;

    public ButtonBackground ButtonIcon
    {
        get => _buttonIcon;
        set => _buttonIcon = value;
    }

    public DialogButtonResult Result
    {
        get => _result;
        set => _result = value;
    }

    public LocalizedString LocalizedText => _localizedText;
    public PlatformVisibility Visibility
    {
        get => _visibility;
        set => _visibility = value;
    }
}

/// <summary>A question or message, usually defined in content.</summary>
[Storable]
public sealed class MessageBoardDialog
{
    [Authored]
    internal string _dialogUID = "";

    [Authored]
    internal BodyIcon _bodyIcon;

    [Authored]
    internal bool _useLoadingIcon;

    [Authored]
    internal LocalizedString _localizedTitle = new();

    [Authored]
    internal LocalizedString _localizedBody = new();

    [Authored]
    internal List<MessageBoardButton> _buttons = [];

    public string DialogUID => _dialogUID;
    public BodyIcon BodyIcon
    {
        get => _bodyIcon;
        set => _bodyIcon = value;
    }

    /// <summary>Whether to show a loading icon, because something is in progress.</summary>
    public bool UseLoadingIcon => _useLoadingIcon;
    public LocalizedString LocalizedTitle => _localizedTitle;
    public LocalizedString LocalizedBody => _localizedBody;
    public List<MessageBoardButton> Buttons => _buttons;
}

/// <summary>All dialogs of the game, by name.</summary>
public sealed class MessageBoardDialogDatabase : DataAsset
{
    public const int MAX_BUTTONS = 3;

    [Authored]
    internal List<MessageBoardDialog> _messageBoardDialogs = [];

    public List<MessageBoardDialog> MessageBoardDialogs => _messageBoardDialogs;

    public MessageBoardDialog? GetDialog(string dialogUID) => _messageBoardDialogs.Find(dialog => dialog.DialogUID == dialogUID);

    public bool ContainsDialog(string dialogUID) => GetDialog(dialogUID) is not null;
}
