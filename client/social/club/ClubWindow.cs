using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.UI;

namespace Social;

/// <summary>The window for joining the club. New members get a code, and existing members type their code.</summary>
public sealed class ClubWindow : BaseUIHandler
{
    [Authored]
    internal SceneObject _window = null!;

    [Authored]
    internal TextField _code = null!;

    [Authored]
    internal Label _errorLabel = null!;

    [Authored]
    internal Button _newButton = null!;

    [Authored]
    internal Button _enterButton = null!;

    [Authored]
    internal Button _cancelButton = null!;

    // Colours of the suggested button and of the other button.
    [Authored]
    internal Color _mainColor;

    [Authored]
    internal Color _secondaryColor;

    private Action<string?, Action<NetworkResponse>>? _signIn;
    private Action<NetworkResponse>? _callback;

    public bool IsOpen => _window.ActiveSelf;

    /// <param name="code">The code that is stored on this machine.</param>
    /// <param name="enter">Called with the entered code, or with null for a new member.</param>
    /// <param name="callback">Called once, when the window closes.</param>
    public void Open(string code, Action<string?, Action<NetworkResponse>> enter, Action<NetworkResponse> callback)
    {
        Finish(NetworkResponse.Cancelled);
        _signIn = enter;
        _callback = callback;
        _code.Text = code;
        _errorLabel.Text = "";
        _window.SetActive(true);
        // Suggest the stored code. With a new code, the player would become another member.
        (Button main, Button other) = code.Length > 0 ? (_enterButton, _newButton) : (_newButton, _enterButton);
        // If there is no code, select the button for cancelling. An accidental press must not create a member.
        _defaultSelectable = (main == _enterButton ? main : _cancelButton).SceneObject;
        main.GetComponent<Image>()!.Color = _mainColor;
        other.GetComponent<Image>()!.Color = _secondaryColor;
        SetUsable(true);
        MenuContext.MenuContextManager.PushContext(new ClubWindowContext(this));
    }

    // Bound to the buttons.
    public void OnNew() => Enter(null);

    public void OnEnter() => Enter(_code.Text);

    public void OnCodeChanged(string code) => ShowButtons();

    /// <summary>Bound to the field. The Return key does the same as the button.</summary>
    public void OnCodeSubmitted(string code)
    {
        if (_enterButton.Interactable)
            OnEnter();
    }

    public void OnCancel()
    {
        // The player can't cancel during a sign-in, because the club may have accepted a new member already.
        if (_cancelButton.Interactable)
            Finish(NetworkResponse.Cancelled);
    }

    protected override void OnDestroy()
    {
        Finish(NetworkResponse.Cancelled);
        base.OnDestroy();
    }

    private void Enter(string? code)
    {
        if (_signIn is null || !_cancelButton.Interactable)
            return;
        SetUsable(false);
        _errorLabel.Text = "";
        _signIn(code, answer =>
        {
            if (!IsOpen)
                return;
            SetUsable(true);
            if (answer.Error.Length == 0)
            {
                Finish(answer);
            }
            else
            {
                _errorLabel.Text = LocalizationTools.GetText(
                    answer.ErrorCode == ClubProtocol.Unknown ? "CLUB_WRONG_CODE" : "CLUB_NO_ANSWER"
                );
            }
        });
    }

    private void Finish(NetworkResponse answer)
    {
        Action<NetworkResponse>? callback = _callback;
        _callback = null;
        _signIn = null;
        if (_window != null && IsOpen)
        {
            _window.SetActive(false);
            MenuContext?.Leave();
        }
        callback?.Invoke(answer);
    }

    private void SetUsable(bool isUsable)
    {
        _code.Interactable = isUsable;
        _cancelButton.Interactable = isUsable;
        _newButton.Interactable = isUsable;
        ShowButtons();
    }

    private void ShowButtons() =>
        _enterButton.Interactable = _cancelButton.Interactable && ClubProtocol.Clean(_code.Text).Length == ClubProtocol.CodeLength;
}

/// <summary>
/// Cancels the window when the player goes back. <see cref="MenuContext.ContextFlags.GameDriven"/> lets the window get the keys even while a waiting
/// icon is shown.
/// </summary>
public sealed class ClubWindowContext(ClubWindow window)
    : MenuContext(window, null, DEFAULT_FLAGS | ContextFlags.Modal | ContextFlags.GameDriven)
{
    public override void SetupHelpBar() =>
        Zorvik.Inputs.GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);

    protected override void _OnCancel(EventData? data) => window.OnCancel();
}
