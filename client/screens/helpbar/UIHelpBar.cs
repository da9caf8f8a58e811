using Zorvik.Inputs;
using Zorvik.Localization;
using Zorvik.Missions;
using static HelpBarSettings;

namespace Zorvik.UI;

/// <summary>Explains the buttons of the current device in a corner of the screen. Each screen requests a type of help bar.</summary>
public sealed class UIHelpBar : IMenu
{
    public enum InputType
    {
        AppleTVRemote = 0,
        MFIGamepad = 1,
        None = 2,
    }

    [Authored]
    internal HelpBarSettings _settings = null!;

    /// <summary>One per corner.</summary>
    [Authored]
    internal List<UIHelpBarSubMenu> _subMenus = [];

    private readonly List<HelpBarHint> _currentTextList = [];
    private readonly List<HelpBarHint> _newTextList = [];
    private HelpBarType _currentHelpbarType;
    private HelpBarType _forceHelpbarType;
    private InputType _currentInputType = InputType.AppleTVRemote;
    private InputType _forceHelpbarInputType = InputType.None;
    private UIHelpBarSubMenu? _currentSubMenu;
    private bool _mustUpdate = true;

    public HelpBarType CurrentHelpbarType => _currentHelpbarType;
    public InputType CurrentInputType => _currentInputType;

    /// <summary>If set, overrides the type that the screens request.</summary>
    public HelpBarType ForceHelpbarType
    {
        get => _forceHelpbarType;
        set
        {
            _forceHelpbarType = value;
            if (value != HelpBarType.None || _currentHelpbarType != HelpBarType.None)
                _currentHelpbarType = value;
            RefreshHelpbar();
        }
    }

    public InputType ForceHelpbarInputType
    {
        get => _forceHelpbarInputType;
        set
        {
            _forceHelpbarInputType = value;
            _currentInputType = value;
            RefreshHelpbar();
        }
    }

    public void SetHelpBarType(HelpBarType type)
    {
        bool isForced = _forceHelpbarType != HelpBarType.None;
        if (!isForced && type == _currentHelpbarType)
            return;
        _currentHelpbarType = isForced ? _forceHelpbarType : type;
        RefreshHelpbar();
    }

    public void SetHelpBarInputType(InputType type) =>
        _currentInputType = _forceHelpbarInputType == InputType.None ? type : _forceHelpbarInputType;

    public void RefreshHelpbar() => _mustUpdate = true;

    public HelpBarDesc? GetHelpBarDesc() => _settings.Alive?.GetDescription(_currentHelpbarType);

    public HelpBarElement? GetHelpBarElement(HelpBarElementType elementType) => _settings.Alive?.GetElement(elementType);

    public override void EnableUI(bool enable) => base.EnableUI(enable && InputManager.HasMainDevice());

    protected override void OnFirstFrame()
    {
        foreach (UIHelpBarSubMenu subMenu in _subMenus)
            subMenu.Hidden += OnSubMenuHidden;
        InputManager.OnDeviceAvailabilityChanged += EnableUI;
        InputManager.MainInputStyleChangedEvent += OnInputStyleChanged;
        InputManager.OnTouchIsActive += OnStateChanged;
        if (MultiplatformInputsUIManager.TryGetInstance is { } pictures)
            pictures.ButtonSpriteSheetChangedEvent += OnPicturesChanged;
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent += OnLanguageChanged;
        if (GameInputModule.Module() is { } module)
            module.HelpBarPreventer.Changed += OnStateChanged;
        // A new mission may change the hint for collecting rewards.
        if (IMissionsManager.TryGetInstance is { } missions)
            missions.NewMissionEvent += OnNewMission;
        // Many actions on the map are unavailable while another camera flies over it.
        if (CameraManager.TryGetInstance is { } cameras)
            cameras.MainCameraChanged += OnCameraChanged;
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        OnGameModeStarted(game.CurrentGameMode);
    }

    protected override void OnFrame()
    {
        InputType type = ZorvikStandaloneInputModule.IsCurrentDeviceAnAppleTVRemote() ? InputType.AppleTVRemote : InputType.MFIGamepad;
        if (type != _currentInputType && _forceHelpbarInputType == InputType.None)
        {
            SetHelpBarInputType(type);
            RefreshHelpbar();
        }
        if (!_mustUpdate)
            return;
        _mustUpdate = false;
        Rebuild();
    }

    protected override void OnDestroy()
    {
        InputManager.OnDeviceAvailabilityChanged -= EnableUI;
        InputManager.MainInputStyleChangedEvent -= OnInputStyleChanged;
        InputManager.OnTouchIsActive -= OnStateChanged;
        if (MultiplatformInputsUIManager.TryGetInstance is { } pictures)
            pictures.ButtonSpriteSheetChangedEvent -= OnPicturesChanged;
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent -= OnLanguageChanged;
        if (GameInputModule.Module() is { } module)
            module.HelpBarPreventer.Changed -= OnStateChanged;
        if (IMissionsManager.TryGetInstance is { } missions)
            missions.NewMissionEvent -= OnNewMission;
        if (CameraManager.TryGetInstance is { } cameras)
            cameras.MainCameraChanged -= OnCameraChanged;
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
        _currentSubMenu = null;
        base.OnDestroy();
    }

    private static bool IsHiddenOrInactive(UIHelpBarSubMenu? subMenu) =>
        subMenu == null || !subMenu.SceneObject.ActiveInHierarchy || subMenu.IsHidden();

    private void OnInputStyleChanged(InputStyle old, InputStyle now) => RefreshHelpbar();

    private void OnPicturesChanged(int style) => RefreshHelpbar();

    private void OnLanguageChanged(string language) => RefreshHelpbar();

    private void OnStateChanged(bool value) => RefreshHelpbar();

    private void OnCameraChanged(Camera camera) => RefreshHelpbar();

    private void OnNewMission(IMission mission) => RefreshHelpbar();

    /// <summary>Subscribes to each new map, because a map clears its listeners when it closes.</summary>
    private void OnGameModeStarted(IGameMode? mode)
    {
        if (mode is Map.Map map)
            map.PreventerChanged += RefreshHelpbar;
    }

    private void Rebuild()
    {
        HelpBarDesc? description = GetHelpBarDesc();
        UIHelpBarSubMenu? subMenu = null;
        if (description is not null)
        {
            subMenu = _subMenus.Find(menu => menu.HelpBarPos == description.Pos);
            if (subMenu is null)
                return;
        }
        _newTextList.Clear();
        foreach (HelpBarPart part in description?.Parts ?? [])
            if (GetHint(part) is { Text.Length: > 0 } hint)
                _newTextList.Add(hint);
        if (description is not null && ReferenceEquals(subMenu, _currentSubMenu) && _newTextList.SequenceEqual(_currentTextList))
            return;

        _currentSubMenu = subMenu;
        _currentTextList.Clear();
        _currentTextList.AddRange(_newTextList);
        if (!_subMenus.TrueForAll(IsHiddenOrInactive))
        {
            foreach (UIHelpBarSubMenu shown in _subMenus)
                shown.Hide();
            // While a panel slides out, wait for its Hidden event.
            if (!_subMenus.TrueForAll(IsHiddenOrInactive))
                return;
        }
        ApplyAndShow();
    }

    private void OnSubMenuHidden()
    {
        foreach (UIHelpBarSubMenu subMenu in _subMenus)
            if (subMenu.IsHidden())
                subMenu.SceneObject.SetActive(false);
        if (_subMenus.TrueForAll(IsHiddenOrInactive))
            ApplyAndShow();
    }

    private void ApplyAndShow()
    {
        HelpBarDesc? description = GetHelpBarDesc();
        bool isEmpty = description is null || _currentSubMenu == null || _currentTextList.Count == 0;
        foreach (UIHelpBarSubMenu subMenu in _subMenus)
            if (isEmpty || !ReferenceEquals(subMenu, _currentSubMenu))
                subMenu.Clear();
        if (isEmpty)
            return;
        _currentSubMenu!.SetNewTextList(_currentTextList);
        _currentSubMenu.SceneObject.SetActive(true);
        _currentSubMenu.Show();
        _currentSubMenu.EnableBackground(description!.ShowBackground);
    }

    /// <summary>Returns the text and the button of a hint, or null if the hint doesn't apply.</summary>
    private HelpBarHint? GetHint(HelpBarPart part)
    {
        if (!HelpBarHelpers.IsPreventerEmpty() || LocalizationTools.Texts is null)
            return default;
        // The game has neither the world map's tutorial nor cyclic menu navigation.
        if (part.OnlyTuto || part.OnlyCyclicMenuNavigation)
            return default;
        if (part.OnlyMfi && _currentInputType != InputType.MFIGamepad)
            return default;
        if (part.OnlyRemote && _currentInputType != InputType.AppleTVRemote)
            return default;
        if (!HelpBarHelpers.CanShowElement(part.Type) || GetHelpBarElement(part.Type) is not { } element)
            return default;
        if (MultiplatformInputsUIManager.TryGetInstance is not { } buttons || !buttons.HasControl(element.Action))
            return default;
        string text = LocalizationTools.ReplaceCommands(element.GetText(), null);
        return buttons.HasPicture(element.Action)
            ? new HelpBarHint(text, element.Action, HasPicture: true)
            : new HelpBarHint($"{buttons.GetIconFromCommand(element.Action, null)}  {text}", element.Action, HasPicture: false);
    }
}
