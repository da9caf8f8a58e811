using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>Letters to press, for whoever writes without a keyboard: it comes with the text field that he opens, and goes when he types after all.</summary>
public sealed class LetterBoard : BaseUIHandler
{
    [Authored] internal SceneObject _window = null!;

    /// <summary>What is written, as the board may lie over the field.</summary>
    [Authored] internal Label _written = null!;
    [Authored] internal SceneObject _done = null!;

    private TextField? _field;
    private bool _hasKeyboard;

    public bool IsOpen => _window.ActiveSelf;

    // Bound to the buttons.
    public void OnLetter(int letter) => Take(new KeyStroke(Key.None, char.ConvertFromUtf32(letter)));
    public void OnDelete() => Take(new KeyStroke(Key.Backspace, ""));

    public void OnDone()
    {
        if (_field == null) return;
        TextField field = _field;
        PutAway();
        // It leads on to the next control, which couldn't be selected behind the letters.
        field.Take(new KeyStroke(Key.Return, ""));
    }

    /// <param name="field">In which he writes.</param>
    public void Open(TextField field)
    {
        _field = field;
        field.IsWrittenElsewhere = true;
        _window.SetActive(true);
        Show();
        MenuContext.MenuContextManager.PushContext(new LetterBoardContext(this));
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
        _hasKeyboard |= Keyboard.AnyWentDown;
        if (!IsOpen)
        {
            if (TextField.Edited is not { } edited || edited == null) return;
            if (InputManager.IsPointing ? !_hasKeyboard : InputManager.CurrentMainInputStyle != InputStyle.Windows) Open(edited);
        }
        else if (_field == null || !_field.IsEditing) Close();
        else if (Keyboard.Strokes.Count > 0) GiveBack(_field);
        // He has pressed something else. A press on the field only says where in it he writes.
        else if (EventSystem.Current?.Selected is not { } selected || selected == null
            || !selected.Transform.IsChildOf(Transform) && !ReferenceEquals(selected, _field.SceneObject)) Close();
    }

    private void Take(KeyStroke stroke)
    {
        if (_field == null) return;
        _field.Take(stroke);
        Show();
    }

    /// <summary>He types: the first letter counts, and the field has the keys again.</summary>
    private void GiveBack(TextField field)
    {
        for (int i = 0; i < Keyboard.Strokes.Count && field.IsEditing; i++) field.Take(Keyboard.Strokes[i]);
        PutAway();
        if (!field.IsEditing) return;
        EventSystem.Current?.Select(field.SceneObject);
        field.IsWrittenElsewhere = false;
    }

    private void PutAway()
    {
        _field = null;
        _window.SetActive(false);
        MenuContext?.Leave();
    }

    private void Show() => _written.Text = _field!.Display?.Text ?? "";
}

/// <summary>Going back closes the letters. They lie over the game's own questions, too.</summary>
public sealed class LetterBoardContext(LetterBoard board) : MenuContext(board, null, DEFAULT_FLAGS | ContextFlags.Modal | ContextFlags.GameDriven)
{
    public override void SetupHelpBar() => ZorvikStandaloneInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);

    protected override void _OnCancel(EventData? data) => board.Close();
}
