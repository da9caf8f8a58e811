using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>Letters to press, for whoever writes without a keyboard: it comes with the text field that he opens, and goes when he types after all.</summary>
public sealed class OnScreenKeyboard : BaseUIHandler
{
    [Authored] internal SceneObject _window = null!;

    /// <summary>What is written, as the board may lie over the field.</summary>
    [Authored] internal Label _textLabel = null!;
    [Authored] internal SceneObject _done = null!;

    private TextField? _field;
    private bool _hasKeyboard;

    public bool IsOpen => _window.ActiveSelf;

    // Bound to the buttons.
    public void OnCharacter(int letter) => SendStroke(new KeyStroke(Key.None, char.ConvertFromUtf32(letter)));
    public void OnDelete() => SendStroke(new KeyStroke(Key.Backspace, ""));

    public void OnDone()
    {
        if (_field == null) return;
        TextField field = _field;
        Hide();
        // It leads on to the next control, which couldn't be selected behind the letters.
        field.HandleKeyStroke(new KeyStroke(Key.Return, ""));
    }

    /// <param name="field">In which he writes.</param>
    public void Open(TextField field)
    {
        _field = field;
        field.IsEditedExternally = true;
        _window.SetActive(true);
        Show();
        MenuContext.MenuContextManager.PushContext(new OnScreenKeyboardContext(this));
    }

    /// <summary>Presses too many write over no name.</summary>
    public override SceneObject? GetFirstSelectable() => _field is { Text.Length: > 0 } ? _done : base.GetFirstSelectable();

    /// <summary>What he has written stays.</summary>
    public void Close()
    {
        if (!IsOpen) return;
        TextField? field = _field;
        _field = null;
        _window.SetActive(false);
        if (field != null) field.EndEdit();
        // What was selected is back by now.
        MenuContext?.Leave();
    }

    /// <summary>After everybody has heard of this frame's presses.</summary>
    protected override void OnLateFrame()
    {
        // Whoever has pressed a key once has more of them.
        _hasKeyboard |= Keyboard.WasAnyPressed;
        if (!IsOpen)
        {
            if (TextField.Current is not { } edited || edited == null) return;
            if (InputManager.IsPointing ? !_hasKeyboard : InputManager.CurrentMainInputStyle != InputStyle.Windows) Open(edited);
        }
        else if (_field == null || !_field.IsEditing) Close();
        else if (Keyboard.Strokes.Count > 0) ReturnToKeyboard(_field);
        // He has pressed something else. A press on the field only says where in it he writes.
        else if (EventSystem.Current?.Selected is not { } selected || selected == null
            || !selected.Transform.IsChildOf(Transform) && !ReferenceEquals(selected, _field.SceneObject)) Close();
    }

    private void SendStroke(KeyStroke stroke)
    {
        if (_field == null) return;
        _field.HandleKeyStroke(stroke);
        Show();
    }

    /// <summary>He types: the first letter counts, and the field has the keys again.</summary>
    private void ReturnToKeyboard(TextField field)
    {
        for (int i = 0; i < Keyboard.Strokes.Count && field.IsEditing; i++) field.HandleKeyStroke(Keyboard.Strokes[i]);
        Hide();
        if (!field.IsEditing) return;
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

/// <summary>Going back closes the letters. They lie over the game's own questions, too.</summary>
public sealed class OnScreenKeyboardContext(OnScreenKeyboard board) : MenuContext(board, null, DEFAULT_FLAGS | ContextFlags.Modal | ContextFlags.GameDriven)
{
    public override void SetupHelpBar() => ZorvikStandaloneInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);

    protected override void _OnCancel(EventData? data) => board.Close();
}
