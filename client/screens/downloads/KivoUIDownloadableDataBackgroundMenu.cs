using Zorvik.DownloadableData;
using Zorvik.Graphics;
using Zorvik.Inputs;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.DownloadableData;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;
using Zorvik.UI.DownloadableData;
using static GameManager;

namespace Zorvik.Kivo.UI.DownloadableData;

/// <summary>Shows the track that is being downloaded in the background. Moves behind pages that need the space.</summary>
public sealed class KivoUIDownloadableDataBackgroundMenu : UIDownloadableDataBackgroundMenu
{
    private const string RaceName = "%%raceName%%";

    /// <summary>Whether this menu is in front of the page, for each page of the main menu.</summary>
    [Authored]
    internal List<bool> _visibleSettings = [];

    [Authored]
    internal LocalizedRichText _localizedRaceNameText = null!;

    [Authored]
    internal Button _button = null!;

    /// <summary>Shows the key that presses the button. Gamepads have their own icon.</summary>
    [Authored]
    internal Label _keyText = null!;

    [Authored]
    internal int _canvasOrderFront = 30;

    [Authored]
    internal int _canvasOrderBack;

    private readonly List<DownloadableDataTag> _dataTagsDownloading = [];
    private DownloadableDataTag? _curDownloadableDataTag;
    private MainMenuPage _curPage = MainMenuPage.Undefined;

    /// <summary>Shows the menu. Updates the caption immediately, because the download may finish before the next frame.</summary>
    public override void ShowMenu(DownloadableDataParallelAsyncOperations operations)
    {
        base.ShowMenu(operations);
        UpdateCaption();
    }

    public void OnPageChanged(MainMenuPage page)
    {
        _curPage = page;
        Apply(page);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (MainMenuNavigator.TryGetInstance is { FocusedButton: { } button })
            OnPageChanged(button.Page);
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        ShowButton();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
        else
            Log.Error("The menu background is loaded too soon, wait for the instance af the GameManager");
    }

    protected override void OnFrame()
    {
        UpdateCaption();
        bool hasKeys = InputManager.MainDevice is KeyboardInputDevice && !InputManager.IsPointing;
        if (_keyText.SceneObject.ActiveSelf != hasKeys)
            _keyText.SceneObject.SetActive(hasKeys);
        if (
            _button.SceneObject.ActiveInHierarchy
            && !MenuContext.MenuContextManager.HasModalMenuContextSet
            && ZorvikStandaloneInputModule.TryConsumeExtra()
        )
            OnButtonPressed();
        if (MainMenuNavigator.TryGetInstance is not { } pages)
            return;
        // Some pages contain subpages, which need the space.
        MainMenuPanel? panel = pages.FocusedButton?.PreviewPanel;
        if (_curPage == MainMenuPage.RnD)
        {
            bool isSubPage = panel is RnDMenu { CurrentMode: not RnDMenu.Mode.Main };
            Apply(isSubPage ? MainMenuPage.Undefined : _curPage);
        }
        else if (_curPage == MainMenuPage.Custo)
        {
            bool isSubPage = panel is CustoPanelPreviewer { DisplayedSubPanel: not CustomizationPanelType.None };
            Apply(isSubPage ? MainMenuPage.Undefined : _curPage);
        }
    }

    private void OnGameModeStarted(IGameMode gameMode) => ShowButton();

    private void ShowButton() => _button.SceneObject.SetActive(GameManager.TryGetInstance?.CurrentGameModeType == DunvikGameModes.MainMenu);

    private void UpdateCaption()
    {
        if (Operations is not { } operations)
            return;
        operations.ComputeDataTagsNotVisibleDownloading(_dataTagsDownloading);
        if (_dataTagsDownloading.Count == 0 || ReferenceEquals(_dataTagsDownloading[0], _curDownloadableDataTag))
            return;
        _curDownloadableDataTag = _dataTagsDownloading[0];
        _localizedRaceNameText.AddReplacementString(
            RaceName,
            KivoDownloadableDataProgressionManager.GetTrackName(KivoDownloadableDataManager.GetTrack(_curDownloadableDataTag))
        );
    }

    private void Apply(MainMenuPage page)
    {
        if (Canvas is not { } canvas)
            return;
        bool isSeen = (int)page < _visibleSettings.Count && _visibleSettings[(int)page];
        canvas.SortingOrder = isSeen ? _canvasOrderFront : _canvasOrderBack;
        // Behind a page, the menu is drawn only if the graphics quality is higher than medium. The quality may have changed since the last call.
        canvas.Enabled =
            isSeen || GraphicsQualityManager.TryGetInstance is not { CurrentGraphicsQualityMode: <= GraphicsQualityMode.Medium };
    }
}
