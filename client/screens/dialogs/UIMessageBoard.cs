using MessageBoard;
using Zorvik.Inputs;
using static MessageBoard.ConfirmDialogManager;

namespace Zorvik.UI;

/// <summary>The board on which dialogs appear: a title, a text, up to three buttons.</summary>
public sealed class UIMessageBoard : IMenu
{
    [Authored] internal LocalizedRichText _title = null!;
    [Authored] internal LocalizedRichText _body = null!;
    [Authored] internal Image _bodyIcon = null!;
    [Authored] internal Button[] _buttons = [];
    [Authored] internal LocalizedRichText[] _buttonTexts = [];

    /// <summary>What gamepads answer with, beside the selection.</summary>
    [Authored] internal MultiplatformButtonShortcut[] _shortcuts = [];
    [Authored] internal Button _defaultButton = null!;
    [Authored] internal Button _closeButton = null!;
    [Authored] internal SceneObject _loadingIcon = null!;

    private MessageBoardDialogContainer? _dialog;

    public void OnTopDialogChanged(MessageBoardDialogContainer? dialog)
    {
        if (ReferenceEquals(_dialog, dialog)) return;
        if (_dialog is not null) _dialog.Data.Changed -= ShowChanges;
        _dialog = dialog;
        // On its way out it keeps its words, but takes no more answers.
        if (dialog is null) return;
        dialog.Data.Changed += ShowChanges;
        Display(dialog);
        RefreshSelection();
    }

    public override SceneObject? GetFirstSelectable() =>
        Array.Find(_buttons, static button => button.SceneObject.ActiveSelf)?.SceneObject ?? base.GetFirstSelectable();

    /// <summary>Means the same as the cross, where there is one.</summary>
    public override void OnCancel(EventData? data)
    {
        if (_dialog is not { RemoveCloseButton: false }) return;
        data?.Use();
        OnCloseClicked();
    }

    // Bound to the buttons by content.
    public void OnButtonClicked(int index)
    {
        if (_dialog is { } dialog) Press(dialog.Dialog.Buttons[index]);
    }

    public void OnDefaultClicked() => Press(new MessageBoardButton(DialogButtonResult.Confirm));
    public void OnCloseClicked() => Press(new MessageBoardButton(DialogButtonResult.Cancel));

    protected override void OnEnable()
    {
        base.OnEnable();
        TopDialogChanged += OnTopDialogChanged;
    }

    protected override void OnDisable()
    {
        TopDialogChanged -= OnTopDialogChanged;
        base.OnDisable();
    }

    private void Press(MessageBoardButton button)
    {
        if (_dialog is not null) ConfirmDialogManager.Instance.OnButtonPressed(_dialog, button);
    }

    private void Display(MessageBoardDialogContainer container)
    {
        MessageBoardDialog shown = container.Dialog;
        foreach (LocalizedRichText label in Labels()) label.ClearReplacementStrings();
        Say(_title, shown.LocalizedTitle.Identifier, container.Plain?.BodyTitle);
        _title.SceneObject.SetActive(shown.LocalizedTitle.Identifier.Length > 0 || container.Plain is { BodyTitle.Length: > 0 });
        Say(_body, shown.LocalizedBody.Identifier, container.Plain?.BodyMessage);
        string[]? plainButtons = container.Plain?.Buttons.Select(static button => button.Text).ToArray();
        for (int i = 0; i < _buttons.Length; i++)
        {
            MessageBoardButton? button = i < shown.Buttons.Count && IsButtonVisible(shown.Buttons[i]) ? shown.Buttons[i] : null;
            _buttons[i].SceneObject.SetActive(button is not null);
            if (button is null) continue;
            SetShortcut(_shortcuts[i], button.Result, container);
            Say(_buttonTexts[i], button.LocalizedText.Identifier, plainButtons?[i]);
            if (LoadSprite(GetButtonBackgroundSpritePath(button.ButtonIcon)) is { } face) _buttons[i].Image!.Sprite = face;
        }
        _defaultButton.SceneObject.SetActive(shown.Buttons.Count == 0 && !container.RemoveDefaultButton);
        _closeButton.SceneObject.SetActive(!container.RemoveCloseButton);
        _loadingIcon.SetActive(shown.UseLoadingIcon);
        ShowChanges();
    }

    /// <summary>What confirms is the selected button's.</summary>
    private static void SetShortcut(MultiplatformButtonShortcut shortcut, DialogButtonResult result, MessageBoardDialogContainer container)
    {
        shortcut.ChangeActionType(result == DialogButtonResult.Other ? InputActionType.AlternativeMenu : InputActionType.Cancel);
        // The board itself hears a cancel that means the same as its cross.
        shortcut.TriggerAction = result == DialogButtonResult.Other || container.RemoveCloseButton;
        shortcut.SceneObject.SetActive(result != DialogButtonResult.Confirm);
    }

    /// <summary>Plain words take the place of a text that the player's language knows.</summary>
    private static void Say(LocalizedRichText text, string identifier, string? plain)
    {
        text.Enabled = plain is null;
        if (plain is null) text.SetUniqueId(identifier);
        else text.GetLabel()!.Text = plain;
    }

    private static Sprite? LoadSprite(string? path) => string.IsNullOrEmpty(path) ? null : Resources.Load<Sprite>(path);

    private IEnumerable<LocalizedRichText> Labels() => [_title, _body, .. _buttonTexts];

    private void ShowChanges()
    {
        _bodyIcon.Sprite = LoadSprite(GetBodyIconSpritePath(_dialog!.Data.BodyIconOverride ?? _dialog.Dialog.BodyIcon));
        _bodyIcon.SceneObject.SetActive(_bodyIcon.Sprite != null);
        foreach ((DialogTextPart part, string placeholder, string text) in _dialog.Data.Replacements)
        {
            if (part == DialogTextPart.Title) _title.AddReplacementString(placeholder, text);
            else if (part == DialogTextPart.Body) _body.AddReplacementString(placeholder, text);
            else foreach (LocalizedRichText label in _buttonTexts) label.AddReplacementString(placeholder, text);
        }
    }
}
