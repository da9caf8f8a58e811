namespace MessageBoard;

/// <summary>A dialog that was asked for: it waits, is shown, and hears which button was pressed.</summary>
public sealed class ConfirmDialogData
{
    private readonly List<(DialogTextPart Part, string Placeholder, string Text)> _replacements = [];
    private Action<MessageBoardButton>? _callback;

    internal ConfirmDialogData(MessageBoardDialog dialog, Action<MessageBoardButton>? callback) => (Dialog, _callback) = (dialog, callback);

    public MessageBoardDialog Dialog { get; }
    public bool RemoveCloseButton { get; init; }
    public bool RemoveDefaultButton { get; init; }
    public bool ShouldCloseMessageBoardAfterClick { get; init; } = true;

    internal IReadOnlyList<(DialogTextPart Part, string Placeholder, string Text)> Replacements => _replacements;

    /// <summary>Raised when a placeholder got its text.</summary>
    internal event Action? Changed;

    /// <summary>Puts a text in the place of a placeholder such as "%%deviceModel%%".</summary>
    public void AddReplacementString(DialogTextPart textPart, string reserved, string replacement)
    {
        _replacements.Add((textPart, reserved, replacement));
        Changed?.Invoke();
    }

    internal void Press(MessageBoardButton button)
    {
        _callback.Alive?.Invoke(button);
    }
}
