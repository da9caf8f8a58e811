using System.Globalization;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The player's page: their public profile, which they can edit, and their statistics.</summary>
public sealed partial class PlayerProfilePanel : PopupWidget
{
    // Only one of them is active.
    [Authored]
    internal SceneObject? _standardTitle;

    [Authored]
    internal SceneObject? _vipTitle;

    [Authored]
    internal Label _playerNumberButton = null!;

    [Authored]
    internal PlayerNumberSelectorPanel _playerNumberSelector = null!;

    [Authored]
    internal Image _helmetIcon = null!;

    [Authored]
    internal Image _flagIcon = null!;

    // Shown until the pictures are loaded.
    [Authored]
    internal SceneObject _helmetLoaderIcon = null!;

    [Authored]
    internal SceneObject _flagLoaderIcon = null!;

    [Authored]
    internal HelmetSelectorPanel _helmetSelector = null!;

    [Authored]
    internal FlagSelectorPanel _flagSelector = null!;

    [Authored]
    internal UIProfileTabs _tabsManager = null!;

    private KivoPlayerProfile? _kivoPlayerProfile;

    /// <summary>The button that opened the current selector. It's selected again when the selector is closed.</summary>
    private SceneObject? _openedBy;

    public PlayerNumberSelectorPanel PlayerNumberSelector => _playerNumberSelector;
    public HelmetSelectorPanel HelmetSelector => _helmetSelector;
    public FlagSelectorPanel FlagSelector => _flagSelector;

    private bool IsSelectorOpen =>
        _playerNumberSelector.SceneObject.ActiveSelf || _helmetSelector.SceneObject.ActiveSelf || _flagSelector.SceneObject.ActiveSelf;

    public void Enable() => Show();

    /// <summary>Closes the open selector, or the page if no selector is open.</summary>
    public override void OnBack()
    {
        if (IsSelectorOpen)
            DisableSelectors(openLastTab: true);
        else
            OnClose();
    }

    // Bound to the buttons.

    public void OnSelectorNumberClick()
    {
        _helmetSelector.DisplaySelf(false);
        _flagSelector.DisplaySelf(false);
        _playerNumberSelector.DisplaySelf(true);
        OpenSelector(_playerNumberSelector.SelectedButton);
    }

    public void OnSelectorHelmetClick()
    {
        _playerNumberSelector.DisplaySelf(false);
        _flagSelector.DisplaySelf(false);
        _helmetSelector.DisplaySelf(true, this);
        OpenSelector(_helmetSelector.SelectedButton);
    }

    public void OnSelectorFlagClick()
    {
        _playerNumberSelector.DisplaySelf(false);
        _helmetSelector.DisplaySelf(false);
        _flagSelector.DisplaySelf(true);
        OpenSelector(_flagSelector.SelectedButton);
    }

    public void DisableSelectors(bool openLastTab)
    {
        _playerNumberSelector.DisplaySelf(false);
        _helmetSelector.DisplaySelf(false);
        _flagSelector.DisplaySelf(false);
        if (openLastTab)
            _tabsManager.GoToLastTab();
        if (_openedBy is not { } opener)
            return;
        _openedBy = null;
        // Keep the selection if the player has pressed a tab.
        if (EventSystem.Current?.Selected is not { ActiveInHierarchy: true })
            SetCurrentSelectable(opener);
    }

    public void UpdatePlayerNumber(int number)
    {
        _playerNumberButton.Text = number.ToString(CultureInfo.InvariantCulture);
        CheckForErrors();
    }

    public void UpdatePlayerHelmet(int helmetUID)
    {
        KivoHelmet? helmet = DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetKivoHelmet(helmetUID);
        if (helmet?.SpritePath is { Length: > 0 } path)
            Load(path, _helmetIcon, _helmetLoaderIcon);
        else if (helmet is not null)
            Logger.LogError(nameof(PlayerProfilePanel), "Unable to retrieve helmet or its sprite path");
        CheckForErrors();
    }

    public void UpdatePlayerFlag(string countryCode)
    {
        if (DatabaseManager.TryGetInstance?.FlagDatabase?.GetFlagByCountryCode(countryCode) is { } flag)
            Load(flag.Path, _flagIcon, _flagLoaderIcon);
        else
            Logger.LogError(nameof(PlayerProfilePanel), "Wrong country code, flag is null");
        CheckForErrors();
    }

    protected override void OnWake()
    {
        base.OnWake();
        SpriteLoaderHelper.ResetHighPriorityStack();
        _playerNumberSelector.NumberChangedEvent += UpdatePlayerNumber;
        _helmetSelector.HelmetChanged += UpdatePlayerHelmet;
        _flagSelector.FlagChanged += UpdatePlayerFlag;
        _nicknameInputField.Changed.AddListener(ValidateNickNameInput);
        _shortnameInputField.Changed.AddListener(ValidateShortNameInput);
    }

    /// <summary>Shows the stored profile and discards input from the last time.</summary>
    protected override void OnOpened()
    {
        if (!TryInitProfile())
            return;
        KivoPlayerProfile player = _kivoPlayerProfile!;
        _nicknameInputField.SetWithoutNotify(player.ShownNickname.ToUpperInvariant());
        _shortnameInputField.SetWithoutNotify(player.ShownShortName.ToUpperInvariant());
        _playerNumberSelector.SetPlayerNumber(player.Number);
        _helmetSelector.SetSelectedHelmetID(player.Helmet);
        _flagSelector.SetSelectedCountryCode(player.ShownFlagCountryCode.ToUpperInvariant());
        DisableSelectors(openLastTab: true);
        DisplayStats(player);
        SetTitleStatus(player.IsVIP);
        CheckForErrors();
    }

    protected override void OnDestroy()
    {
        if (_playerNumberSelector != null)
            _playerNumberSelector.NumberChangedEvent -= UpdatePlayerNumber;
        if (_flagSelector != null)
            _flagSelector.FlagChanged -= UpdatePlayerFlag;
        if (_helmetSelector != null)
        {
            _helmetSelector.HelmetChanged -= UpdatePlayerHelmet;
            _helmetSelector.OnParentPanelDestroyed();
        }
        _kivoPlayerProfile = null;
        _playerInfoSubmitedEvent = default;
        base.OnDestroy();
    }

    private bool TryInitProfile()
    {
        _kivoPlayerProfile = KivoPlayerProfile.Current;
        if (_kivoPlayerProfile is null)
            Logger.LogError(nameof(PlayerProfilePanel), "PlayerProfile cast failed.");
        return _kivoPlayerProfile is not null;
    }

    private void SetTitleStatus(bool isVIP)
    {
        if (_standardTitle != null)
            _standardTitle.SetActive(!isVIP);
        if (_vipTitle != null)
            _vipTitle.SetActive(isVIP);
    }

    private void OpenSelector(SceneObject? first)
    {
        _tabsManager.CloseAllTabs();
        _openedBy ??= EventSystem.Current?.Selected;
        if (first is not null)
            SetCurrentSelectable(first);
    }

    private static void Load(string path, Image picture, SceneObject loader)
    {
        loader.SetActive(true);
        picture.Enabled = false;
        UIHelpers.LoadImage(
            path,
            picture,
            _ =>
            {
                picture.Enabled = true;
                loader.SetActive(false);
            },
            typeof(PlayerProfilePanel),
            PriorityLoad.High
        );
    }
}
