using MessageBoard;

namespace Zorvik.UI;

/// <summary>The board on which dialogs appear: a title, a text, up to three buttons.</summary>
public sealed class UIMessageBoard : IMenu
{
    [Authored] internal LocalizedRichText _title = null!;
    [Authored] internal LocalizedRichText _body = null!;
    [Authored] internal Button[] _buttons = [];
    [Authored] internal LocalizedRichText[] _buttonTexts = [];
    [Authored] internal Button _defaultButton = null!;
    [Authored] internal Button _closeButton = null!;
    [Authored] internal SceneObject _loadingIcon = null!;

    private ConfirmDialogData? _dialog;

    internal Action<ConfirmDialogData, MessageBoardButton>? ButtonPressed { get; set; }

    public void Display(ConfirmDialogData dialog)
    {
        if (_dialog is not null) _dialog.Changed -= ApplyReplacements;
        _dialog = dialog;
        _dialog.Changed += ApplyReplacements;

        MessageBoardDialog shown = dialog.Dialog;
        foreach (LocalizedRichText label in Labels()) label.ClearReplacementStrings();
        _title.SceneObject.SetActive(shown.LocalizedTitle.Identifier.Length > 0);
        _title.SetUniqueId(shown.LocalizedTitle.Identifier);
        _body.SetUniqueId(shown.LocalizedBody.Identifier);
        for (int i = 0; i < _buttons.Length; i++)
        {
            bool isUsed = i < shown.Buttons.Count;
            _buttons[i].SceneObject.SetActive(isUsed);
            if (isUsed) _buttonTexts[i].SetUniqueId(shown.Buttons[i].LocalizedText.Identifier);
        }
        _defaultButton.SceneObject.SetActive(shown.Buttons.Count == 0 && !dialog.RemoveDefaultButton);
        _closeButton.SceneObject.SetActive(!dialog.RemoveCloseButton);
        _loadingIcon.SetActive(shown.UseLoadingIcon);
        ApplyReplacements();
        EventSystem.Current?.Select(GetFirstSelectable());
    }

    // Bound to the buttons by content.
    public void OnButtonClicked(int index) => Press(_dialog!.Dialog.Buttons[index]);
    public void OnDefaultClicked() => Press(new MessageBoardButton { Result = DialogButtonResult.Confirm });
    public void OnCloseClicked() => Press(new MessageBoardButton { Result = DialogButtonResult.Cancel });

    protected override void OnFrame()
    {
        // A screen that opens below takes the focus away.
        if (EventSystem.Current is { IsSelecting: false } events && !FocusKeeper.HasControl(events)) events.Select(GetFirstSelectable());
    }

    private void Press(MessageBoardButton button)
    {
        if (_dialog is not null) ButtonPressed?.Invoke(_dialog, button);
    }

    private IEnumerable<LocalizedRichText> Labels() => [_title, _body, .. _buttonTexts];

    private void ApplyReplacements()
    {
        foreach ((DialogTextPart part, string placeholder, string text) in _dialog!.Replacements)
        {
            if (part == DialogTextPart.Title) _title.AddReplacementString(placeholder, text);
            else if (part == DialogTextPart.Body) _body.AddReplacementString(placeholder, text);
            else foreach (LocalizedRichText label in _buttonTexts) label.AddReplacementString(placeholder, text);
        }
    }
}
