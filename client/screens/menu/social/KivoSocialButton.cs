using Social;
using SocialGameplay;
using Zorvik.Localization;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Connects or disconnects one of the player's social accounts, and shows its status.</summary>
[Storable]
public sealed class KivoSocialButton
{
    private const string Connected = "COMMON_OPTION_ON";
    private const string NotConnected = "MENUOPTIONS_SOCIAL_NOT_CONNECTED";

    [Authored]
    internal Button _button = null!;

    [Authored]
    internal Label _status = null!;

    /// <summary>The row that contains the account's name and the button.</summary>
    [Authored]
    internal SceneObject? _row;

    /// <summary>Whether the button accepts presses. It doesn't while the account is being connected.</summary>
    public bool Enabled { get; private set; }

    /// <summary>Prepares the button. Hides it if the account isn't supported on this device.</summary>
    public void Initialize(Action callback, SocialType socialType, bool checkConnection)
    {
        bool isInUse = SocialGameplayManager.TryGetInstance?.IsSocialNetworkInUse(socialType) == true;
        SetButtonActive(isInUse);
        if (!isInUse)
            return;
        if (checkConnection)
            CheckIsConnected(socialType);
        Enable();
        _button.Clicked.RemoveListener(callback);
        _button.Clicked.AddListener(callback);
    }

    public void CheckIsConnected(SocialType socialType) =>
        _status.Text = LocalizationTools.GetText(
            SocialGameplayManager.TryGetInstance?.IsConnected(socialType) == true ? Connected : NotConnected
        );

    public void Enable() => Enabled = true;

    public void Disable() => Enabled = false;

    public void RemoveListeners()
    {
        if (_button != null)
            _button.Clicked.RemoveAllListeners();
    }

    public void SetStatus(string state, bool active, bool interactable)
    {
        _status.Text = state;
        SetButtonActive(active);
        _button.Interactable = interactable;
    }

    public void SetButtonActive(bool active)
    {
        _button.SceneObject.SetActive(active);
        if (_row != null)
            _row.SetActive(active);
    }
}
