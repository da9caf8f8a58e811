using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Localization;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A help icon that shows its text until the next touch. Only one can be open at a time.</summary>
public class TooltipBubble : Component
{
    private static bool isShown;

    [Authored]
    internal TooltipType _tooltipType = TooltipType.CupPoints;

    [Authored]
    internal Button? _button;

    [Authored]
    internal SceneObject? _bubbleGo;

    [Authored]
    internal SceneObject? _insetGo;

    [Authored]
    internal Label? _insetText;

    static TooltipBubble() => GameLoop.Ended += static () => isShown = false;

    private bool IsOpen => _insetGo is { ActiveSelf: true };

    /// <summary>Loads the text from the game settings.</summary>
    public void Init()
    {
        if (_insetText == null)
            return;
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description is not { } settings)
            Logger.Log(GetType().Name, "KivoGameSettingsCatalog could not be loaded");
        else if (settings.KivoTooltipsSettings is not { } texts)
            Logger.Log(GetType().Name, "KivoTooltipsSettingsDescription could not be loaded");
        else
            _insetText.Text = texts.GetToolTipText(_tooltipType);
    }

    // Bound to the button.
    public void OnButtonClicked()
    {
        if (IsOpen)
            ConcealInset();
        else if (!isShown)
            DeployInset();
    }

    public void ShowBubble() => _bubbleGo?.SetActive(true);

    public void HideBubble() => _bubbleGo?.SetActive(false);

    public virtual void DeployInset()
    {
        if (_insetGo == null)
            return;
        _insetGo.SetActive(true);
        isShown = true;
    }

    public virtual void ConcealInset()
    {
        if (_insetGo == null)
            return;
        _insetGo.SetActive(false);
        isShown = false;
    }

    protected override void OnFirstFrame()
    {
        ListenForTexts();
        if (_button != null)
            _button.Clicked.AddListener(OnButtonClicked);
    }

    protected override void OnFrame()
    {
        if (Touches.Count > 0 && Touches.Get(0).Phase == TouchPhase.Began)
            ConcealInset();
    }

    /// <summary>Closes the text, because a touch can't close it while the object is inactive.</summary>
    protected override void OnDisable()
    {
        if (IsOpen)
            ConcealInset();
    }

    protected override void OnDestroy()
    {
        if (DatabaseManager.TryGetInstance is { } database)
            database.LoadedEvent -= Init;
        LanguageManager.ManagerCreatedEvent -= OnLanguageManagerCreated;
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent -= OnLanguageChanged;
        _button = null;
        _bubbleGo = null;
        _insetGo = null;
        _insetText = null;
    }

    private protected void ListenForTexts()
    {
        if (DatabaseManager.TryGetInstance is { } database)
        {
            if (database.IsDatabaseLoaded)
                Init();
            else
                database.LoadedEvent += Init;
        }
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent += OnLanguageChanged;
        else
            LanguageManager.ManagerCreatedEvent += OnLanguageManagerCreated;
    }

    private void OnLanguageChanged(string languageCode) => Init();

    private void OnLanguageManagerCreated()
    {
        LanguageManager.ManagerCreatedEvent -= OnLanguageManagerCreated;
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent += OnLanguageChanged;
    }
}
