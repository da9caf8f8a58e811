namespace MessageBoard;

/// <summary>Lets the caller of a dialog fill in its texts and receive the pressed button.</summary>
public sealed class ConfirmDialogData
{
    private readonly List<(DialogTextPart Part, string Placeholder, string Text)> _replacements = [];
    private Action<MessageBoardButton>? _callback;
    private Listeners<Action<MessageBoardDialog, MessageBoardButton>> _buttonPressedEvent;

    internal ConfirmDialogData(MessageBoardDialog dialog, Action<MessageBoardButton>? callback) => (Dialog, _callback) = (dialog, callback);

    /// <summary>Raised when a button was pressed, after the caller's callback.</summary>
    public event Action<MessageBoardDialog, MessageBoardButton> ButtonPressedEvent
    {
        add => _buttonPressedEvent.Add(value);
        remove => _buttonPressedEvent.Remove(value);
    }

    public MessageBoardDialog Dialog { get; }

    internal IReadOnlyList<(DialogTextPart Part, string Placeholder, string Text)> Replacements => _replacements;
    internal BodyIcon? BodyIconOverride { get; private set; }

    /// <summary>Raised when a placeholder was replaced or the icon changed.</summary>
    internal event Action? Changed;

    /// <summary>Replaces a placeholder such as "%%deviceModel%%" by a text.</summary>
    public void AddReplacementString(DialogTextPart textPart, string reserved, string replacement)
    {
        _replacements.RemoveAll(entry => entry.Part == textPart && entry.Placeholder == reserved);
        _replacements.Add((textPart, reserved, replacement));
        Changed?.Invoke();
    }

    public void AddReplacementString(DialogTextPart[] textParts, string[] reserved, string[] replacements)
    {
        if (textParts.Length != reserved.Length || reserved.Length != replacements.Length)
        {
            Log.Error("Array size inconsistency between textParts, reserved strings and replacement strings. We need to abort.");
            return;
        }
        for (int i = 0; i < textParts.Length; i++)
            _replacements.Add((textParts[i], reserved[i], replacements[i]));
        Changed?.Invoke();
    }

    public void ChangeBodyIcon(BodyIcon bodyIcon)
    {
        BodyIconOverride = bodyIcon;
        Changed?.Invoke();
    }

    internal void Press(MessageBoardButton button)
    {
        _callback.Alive?.Invoke(button);
        _buttonPressedEvent.Alive?.Invoke(Dialog, button);
    }
}
