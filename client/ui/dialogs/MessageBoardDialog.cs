using Zorvik.Localization;

namespace MessageBoard;

public enum DialogTextPart
{
    Body = 0,
    Buttons = 1,
    Title = 2,
}

/// <summary>What a button means to whoever asked.</summary>
public enum DialogButtonResult
{
    Confirm = 0,
    Cancel = 1,
    Other = 2,
}

[Storable]
public sealed class MessageBoardButton
{
    [Authored] internal DialogButtonResult _result = DialogButtonResult.Cancel;
    [Authored] internal LocalizedString _localizedText = new();

    public DialogButtonResult Result { get => _result; set => _result = value; }
    public LocalizedString LocalizedText => _localizedText;
}

/// <summary>A question or a message, as content defines it.</summary>
[Storable]
public sealed class MessageBoardDialog
{
    [Authored] internal string _dialogUID = "";
    [Authored] internal bool _useLoadingIcon;
    [Authored] internal LocalizedString _localizedTitle = new();
    [Authored] internal LocalizedString _localizedBody = new();
    [Authored(Optional = true)] internal List<MessageBoardButton> _buttons = [];

    public string DialogUID => _dialogUID;

    /// <summary>Something goes on while the dialog is shown.</summary>
    public bool UseLoadingIcon => _useLoadingIcon;
    public LocalizedString LocalizedTitle => _localizedTitle;
    public LocalizedString LocalizedBody => _localizedBody;
    public List<MessageBoardButton> Buttons => _buttons;
}

/// <summary>All dialogs of the game by name.</summary>
public sealed class MessageBoardDialogDatabase : DataAsset
{
    public const int MAX_BUTTONS = 3;

    [Authored] internal List<MessageBoardDialog> _messageBoardDialogs = [];

    public List<MessageBoardDialog> MessageBoardDialogs => _messageBoardDialogs;

    public MessageBoardDialog? GetDialog(string dialogUID) => _messageBoardDialogs.Find(dialog => dialog.DialogUID == dialogUID);
    public bool ContainsDialog(string dialogUID) => GetDialog(dialogUID) is not null;
}
