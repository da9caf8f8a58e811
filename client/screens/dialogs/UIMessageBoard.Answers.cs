using MessageBoard;
using Zorvik.Inputs;
using static MessageBoard.ConfirmDialogManager;

namespace Zorvik.UI;

// Shows dialogs and handles the answers.
public sealed partial class UIMessageBoard
{
    public static InputActionType GetActionTypeFromButtonResult(DialogButtonResult result) =>
        result switch
        {
            DialogButtonResult.Cancel => InputActionType.Cancel,
            DialogButtonResult.Other => InputActionType.AlternativeMenu,
            _ => InputActionType.Submit,
        };

    public void SetBodyIcon(BodyIcon icon)
    {
        string? path = GetBodyIconSpritePath(icon);
        _bodyIcon.Sprite = string.IsNullOrEmpty(path) ? null : Resources.Load<Sprite>(path);
        _bodyIconContainer.SetActive(icon != BodyIcon.None);
    }

    // Bound to the buttons.

    public void OnDefaultButtonPressed() => OnClick(new MessageBoardButton(DialogButtonResult.Confirm));

    public void OnButtonClosePressed() => OnClick(new MessageBoardButton(DialogButtonResult.Cancel));

    /// <summary>
    /// Handles a press outside the board: closes the dialog or presses its only button. While a race continues, such presses only control the car.
    /// </summary>
    public void OnBackgroundButtonPressed()
    {
        if (_currentDialogContainer is not { } shown || IRaceMode.RunsBehindMenu)
            return;
        if (!shown.RemoveCloseButton)
            OnButtonClosePressed();
        else if (_defaultButton.SceneObject.ActiveSelf)
            OnDefaultButtonPressed();
    }

    /// <summary>Presses the close button. If there is none, presses the cancel button, if any.</summary>
    public override void OnCancel(EventData? data)
    {
        if (_currentDialogContainer is not { } shown)
            return;
        MessageBoardButton? cancel = shown.RemoveCloseButton
            ? shown.Dialog.Buttons.Find(static button => button.Result == DialogButtonResult.Cancel && IsButtonVisible(button))
            : new MessageBoardButton(DialogButtonResult.Cancel);
        if (cancel is null)
            return;
        data?.Use();
        OnClick(cancel);
    }

    public override void OnEscape(EventData? data) => OnCancel(data);

    private void OnClick(MessageBoardButton button)
    {
        if (_currentDialogContainer is not { } pressed || (button.Result != DialogButtonResult.Cancel && IsProbablySteering(pressed)))
            return;
        try
        {
            _buttonClickedEvent.Alive?.Invoke(button);
        }
        finally
        {
            // The answer may have closed the dialog and opened another one.
            if (ReferenceEquals(_currentDialogContainer, pressed) && pressed.ShouldCloseMessageBoardAfterClick)
                ConfirmDialogManager.TryGetInstance?.DiscardDialog(pressed.Dialog);
        }
    }

    /// <summary>Returns whether the player probably wanted to steer. The keys that steer also select answers.</summary>
    private bool IsProbablySteering(MessageBoardDialogContainer shown) =>
        IRaceMode.RunsBehindMenu
        && InputManager.UsesSelection
        && shown.Dialog.Buttons.Count > 1
        && Clock.RealTime - _lastSteeringTime < SteeringGraceSeconds;

    private void Display(MessageBoardDialogContainer container)
    {
        MessageBoardDialog shown = container.Dialog;
        if (_locTextTitle != null)
            _locTextTitle.SetUniqueId(shown.LocalizedTitle.Identifier);
        if (_locTextBody != null)
            _locTextBody.SetUniqueId(shown.LocalizedBody.Identifier);
        SetBodyIcon(shown.BodyIcon);
        if (_backgroundTitle != null)
            _backgroundTitle.Sprite = container.RemoveCloseButton ? _backgroundTitleFull : _backgroundTitleCross;
        Show(_buttonClose, _buttonCloseContainer, !container.RemoveCloseButton);
        SetButtons(container);
        _loadingIconContainer.SetActive(shown.UseLoadingIcon);
        if (_spacer != null)
            _spacer.SetActive(shown.UseLoadingIcon);
        _dialogDisplayedEvent.Alive?.Invoke(this);
    }

    private void SetButtons(MessageBoardDialogContainer container)
    {
        List<MessageBoardButton> buttons = container.Dialog.Buttons;
        foreach (UIMessageBoardButton slot in _dialogButtons)
            slot.SceneObject.SetActive(false);
        Show(_defaultButton, _defaultButtonContainer, buttons.Count == 0 && !container.RemoveDefaultButton);
        if (buttons.Count > _dialogButtons.Count)
        {
            Logger.LogError(
                nameof(UIMessageBoard),
                $"The board has {_dialogButtons.Count} buttons, but {container.Dialog.DialogUID} needs {buttons.Count}"
            );
        }
        for (int i = 0; i < buttons.Count && i < _dialogButtons.Count; i++)
            if (IsButtonVisible(buttons[i]))
                SetButton(_dialogButtons[i], buttons[i], isAlone: buttons.Count < 2);
        _dialogButtonsContainer.SetActive(buttons.Count > 0);
    }

    private void SetButton(UIMessageBoardButton slot, MessageBoardButton button, bool isAlone)
    {
        slot.SceneObject.SetActive(true);
        if (slot.LocalizedText is { } text)
        {
            text.SetUniqueId(button.LocalizedText.Identifier);
            var place = (UiRect)text.Transform;
            place.OffsetMin = place.OffsetMin with { X = GetLeftPadding(button.ButtonIcon) };
        }
        if (GetButtonBackgroundSpritePath(button.ButtonIcon) is { Length: > 0 } normal && slot.Button.Image is { } face)
            face.Sprite = Resources.Load<Sprite>(normal);
        if (GetButtonBackgroundPressedSpritePath(button.ButtonIcon) is { Length: > 0 } pressed)
            slot.Button.Sprites = new StateSprites { Pressed = Resources.Load<Sprite>(pressed) };
        SetInputIcon(slot, button.Result, isAlone);
        slot.Button.Clicked.RemoveAllListeners();
        slot.Button.Clicked.AddListener(() => OnClick(button));
    }

    /// <summary>Shows the gamepad button for an answer. Only the icon of <see cref="DialogButtonResult.Other"/> also handles the press.</summary>
    private static void SetInputIcon(UIMessageBoardButton slot, DialogButtonResult result, bool isAlone)
    {
        if (slot.InputIcon is not { } icon)
        {
            Logger.LogWarning(nameof(UIMessageBoard), $"No input icon for button \"{slot.Name}\" was found.");
            return;
        }
        icon.TriggerAction = result == DialogButtonResult.Other;
        bool isShown = result != DialogButtonResult.Confirm || isAlone;
        if (isShown)
            icon.ChangeActionType(GetActionTypeFromButtonResult(result));
        icon.SceneObject.SetActive(isShown);
    }

    private static void Show(Button button, SceneObject container, bool isShown)
    {
        button.SceneObject.SetActive(isShown);
        container.SetActive(isShown);
    }
}
