namespace Engine;

public partial class TextField
{
    private const float BlinkSeconds = 0.53f;
    private const float CaretWidth = 2f;

    private Image? _caretMark;
    private Image? _selectionMark;
    private float _blinkStart;

    private bool IsRightToLeft => _display != null && _display.GetCharacterEdge(0) > _display.GetCharacterEdge(_text.Length);

    private static bool IsShiftHeld => Keyboard.IsHeld(Key.LeftShift) || Keyboard.IsHeld(Key.RightShift);
    private static bool IsControlHeld => Keyboard.IsHeld(Key.LeftControl) || Keyboard.IsHeld(Key.RightControl);

    /// <summary>Processes a key or text as if it had been typed.</summary>
    public void HandleKeyStroke(KeyStroke stroke)
    {
        if (stroke.Text.Length > 0)
        {
            Insert(stroke.Text);
            return;
        }
        if (IsControlHeld)
        {
            HandleShortcut(stroke.Key);
            return;
        }
        switch (stroke.Key)
        {
            case Key.Return or Key.KeypadEnter:
                _submitted.Invoke(_text);
                // Don't go on from an empty field. Otherwise, players who press Return once too often would skip it.
                if (_submitted.HasListeners || string.IsNullOrWhiteSpace(_text))
                    EndEdit();
                else
                    GoTo(FindSelectableOnDown());
                break;
            case Key.Escape:
                EndEdit(keeps: false);
                break;
            case Key.Backspace:
                if (_caret == _anchor)
                    _anchor = GetNextCaretIndex(_caret, -1);
                Insert("");
                break;
            case Key.Delete:
                if (_caret == _anchor)
                    _anchor = GetNextCaretIndex(_caret, 1);
                Insert("");
                break;
            case Key.LeftArrow or Key.RightArrow:
                bool isBack = IsRightToLeft == (stroke.Key == Key.RightArrow);
                if (_caret == _anchor || IsShiftHeld)
                    MoveTo(GetNextCaretIndex(_caret, isBack ? -1 : 1));
                else
                    MoveTo(isBack ? Math.Min(_caret, _anchor) : Math.Max(_caret, _anchor));
                break;
            case Key.UpArrow when FindSelectableOnUp() is { IsActiveAndEnabled: true } above:
                GoTo(above);
                break;
            case Key.Home or Key.UpArrow:
                MoveTo(0);
                break;
            case Key.End:
                MoveTo(_text.Length);
                break;
            case Key.Tab or Key.DownArrow:
                GoTo(FindSelectableOnDown());
                break;
        }
    }

    private void GoTo(Selectable? next)
    {
        EndEdit();
        if (next is { IsActiveAndEnabled: true })
            EventSystem.Current?.Select(next.SceneObject);
    }

    private void HandleShortcut(Key key)
    {
        int from = Math.Min(_caret, _anchor);
        int to = Math.Max(_caret, _anchor);
        switch (key)
        {
            case Key.A:
                _anchor = 0;
                _caret = _text.Length;
                ShowCaret();
                break;
            case Key.C or Key.X when from < to && _kind != TextFieldKind.Password:
                Clipboard.Text = _text[from..to];
                if (key == Key.X)
                    Insert("");
                break;
            case Key.V:
                Insert(Clipboard.Text);
                break;
        }
    }

    /// <summary>Replaces the selected text.</summary>
    private void Insert(string text)
    {
        int from = Math.Min(_caret, _anchor);
        int to = Math.Max(_caret, _anchor);
        string accepted = string.Concat(text.Where(Accepts));
        int room = _maxCharacters > 0 ? Math.Max(0, _maxCharacters - (_text.Length - (to - from))) : int.MaxValue;
        if (accepted.Length > room)
            accepted = accepted[..room];
        string changed = string.Concat(_text.AsSpan(0, from), accepted, _text.AsSpan(to));
        _caret = _anchor = from + accepted.Length;
        if (changed == _text)
            ShowCaret();
        else
            SetText(changed, tells: true);
    }

    private void MoveTo(int place)
    {
        _caret = place;
        if (!IsShiftHeld)
            _anchor = place;
        ShowCaret();
    }

    /// <summary>Returns the position of the previous or next character. Some consist of two chars.</summary>
    private int GetNextCaretIndex(int from, int way)
    {
        int to = Math.Clamp(from + way, 0, _text.Length);
        return to > 0 && to < _text.Length && char.IsLowSurrogate(_text[to]) ? to + way : to;
    }

    private int GetCharacterIndex(PointerEventData data)
    {
        if (_display == null || !UiPoint.TryToLocal(_display.UiRect, data.Position, data.PressCamera, out Vector2 local))
            return _text.Length;
        return _display.FindCharacter(local.X);
    }

    private void ShowCaret()
    {
        _blinkStart = Clock.UnscaledTime;
        if (_display == null)
            return;
        if (IsEditing && _caretMark == null)
        {
            _selectionMark = MakeMark("Selection");
            _caretMark = MakeMark("Caret");
        }
        if (_caretMark == null)
            return;
        _caretMark!.Enabled = IsEditing;
        _selectionMark!.Enabled = IsEditing && _caret != _anchor;
        if (!IsEditing)
            return;
        float height = _display!.FontSize * 1.2f;
        float caret = _display.GetCharacterEdge(_caret);
        float left = caret;
        float right = caret;
        // In right-to-left scripts, later characters lie further left. So find the outermost edges among all selected characters.
        for (int i = Math.Min(_caret, _anchor); i <= Math.Max(_caret, _anchor); i++)
        {
            float edge = _display.GetCharacterEdge(i);
            left = MathF.Min(left, edge);
            right = MathF.Max(right, edge);
        }
        _caretMark.Color = _display.Color;
        PlaceMark(_caretMark, caret, CaretWidth, height);
        _selectionMark.Color = _selectionColor;
        PlaceMark(_selectionMark, (left + right) * 0.5f, right - left, height);
    }

    private void Blink()
    {
        if (_caretMark != null)
            _caretMark!.Enabled = (Clock.UnscaledTime - _blinkStart) % (BlinkSeconds * 2f) < BlinkSeconds;
    }

    private Image MakeMark(string name)
    {
        var mark = new SceneObject(name) { Layer = SceneObject.Layer, HideFlags = HideFlags.DontSave }.AddComponent<Image>();
        mark.UiRect.SetParent(_display!.UiRect, keepWorldPlace: false);
        return mark;
    }

    private static void PlaceMark(Image mark, float x, float width, float height)
    {
        mark.UiRect.Pivot = new Vector2(0.5f, 0.5f);
        mark.UiRect.Set(new Vector2(0.5f, 0.5f), new Vector2(0.5f, 0.5f), mark.UiRect.AnchoredPosition, new Vector2(width, height));
        mark.UiRect.LocalPosition = new Vector3(x, ((UiRect)mark.UiRect.Parent!).Rect.Center.Y, 0f);
    }
}
