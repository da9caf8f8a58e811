using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>An on-screen keyboard. Opens with a text field if the player has no physical keyboard or uses a gamepad.</summary>
public sealed class OnScreenKeyboard : BaseUIHandler
{
    [Authored]
    internal SceneObject _window = null!;

    /// <summary>Displays the text, because the keyboard may cover the field.</summary>
    [Authored]
    internal Label _textLabel = null!;

    [Authored]
    internal SceneObject _done = null!;

    private TextField? _field;
    private bool _hasKeyboard;

    public bool IsOpen => _window.ActiveSelf;

    // Bound to the buttons.
    public void OnCharacter(int letter) => SendStroke(new KeyStroke(Key.None, char.ConvertFromUtf32(letter)));

    public void OnDelete() => SendStroke(new KeyStroke(Key.Backspace, ""));

    public void OnDone()
    {
        if (_field == null)
            return;
        TextField field = _field;
        Hide();
        // The Return key selects the next control. This only works after the on-screen keyboard was closed.
        field.HandleKeyStroke(new KeyStroke(Key.Return, ""));
    }

    /// <summary>Opens the keyboard for a text field.</summary>
    public void Open(TextField field)
    {
        _field = field;
        field.IsEditedExternally = true;
        _window.SetActive(true);
        Show();
        MenuContext.MenuContextManager.PushContext(new OnScreenKeyboardContext(this));
    }

    /// <summary>Returns the "Done" button if the field already contains text, so that an accidental double press doesn't add a character.</summary>
    public override SceneObject? GetFirstSelectable() => _field is { Text.Length: > 0 } ? _done : base.GetFirstSelectable();

    /// <summary>Closes the keyboard and keeps the text.</summary>
    public void Close()
    {
        if (!IsOpen)
            return;
        TextField? field = _field;
        _field = null;
        _window.SetActive(false);
        if (field != null)
            field.EndEdit();
        // Leaving the context restores the previous selection.
        MenuContext?.Leave();
    }

    /// <summary>Opens or closes the keyboard, after all other handlers of this frame's input.</summary>
    protected override void OnLateFrame()
    {
        // After the first key press, the player is known to have a keyboard.
        _hasKeyboard |= Keyboard.WasAnyPressed;
        if (!IsOpen)
        {
            if (TextField.Current is not { } edited || edited == null)
                return;
            bool isNeeded = InputManager.IsPointing ? !_hasKeyboard : InputManager.CurrentMainInputStyle != InputStyle.Windows;
            if (isNeeded)
                Open(edited);
        }
        else if (_field == null || !_field.IsEditing)
            Close();
        else if (Keyboard.Strokes.Count > 0)
            ReturnToKeyboard(_field);
        else if (!IsSelectionOn(_field))
            Close();
    }

    /// <summary>Returns whether the keyboard or the field is selected. A press on the field only moves the caret.</summary>
    private bool IsSelectionOn(TextField field)
    {
        if (EventSystem.Current?.Selected is not { } selected || selected == null)
            return false;
        return selected.Transform.IsChildOf(Transform) || ReferenceEquals(selected, field.SceneObject);
    }

    private void SendStroke(KeyStroke stroke)
    {
        if (_field == null)
            return;
        _field.HandleKeyStroke(stroke);
        Show();
    }

    /// <summary>Passes the typed keys to the field and closes the on-screen keyboard.</summary>
    private void ReturnToKeyboard(TextField field)
    {
        for (int i = 0; i < Keyboard.Strokes.Count && field.IsEditing; i++)
            field.HandleKeyStroke(Keyboard.Strokes[i]);
        Hide();
        if (!field.IsEditing)
            return;
        EventSystem.Current?.Select(field.SceneObject);
        field.IsEditedExternally = false;
    }

    private void Hide()
    {
        _field = null;
        _window.SetActive(false);
        MenuContext?.Leave();
    }

    private void Show() => _textLabel.Text = _field!.Display?.Text ?? "";
}

/// <summary>The context of the on-screen keyboard. Also shown above the game's dialogs.</summary>
public sealed class OnScreenKeyboardContext(OnScreenKeyboard board)
    : MenuContext(board, null, DEFAULT_FLAGS | ContextFlags.Modal | ContextFlags.GameDriven)
{
    public override void SetupHelpBar() => ZorvikStandaloneInputModule.Module()?.ShowHelp(true);

    protected override void _OnCancel(EventData? data) => board.Close();
}
