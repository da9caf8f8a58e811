using SeasonalContent;
using Zorvik.Kivo.Catalogs.ChristmasPass;
using Zorvik.Kivo.Catalogs.GameSettings;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Disables the menu's holiday content outside the holidays. The content stays disabled until the menu is loaded again.</summary>
public sealed class KivoChristmasPassActivator : Component
{
    private const float DISABLE_CHECK_COOLDOWN_SECONDS = 2f;

    [Authored]
    internal List<Component> _componentsToDisable = [];

    private float _updateTimer;
    private KivoChristmasPassDescription? _kivoChristmasPassDescription;

    public void CheckChristmasPassAvailability()
    {
        _kivoChristmasPassDescription ??= DatabaseManager
            .TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()
            ?.Description?.KivoChristmasPassDescription;
        if (_kivoChristmasPassDescription is null)
            Logger.LogError(nameof(KivoChristmasPassActivator), "Unable to get Kivo christmas pass description.");
        if (_kivoChristmasPassDescription?.IsChristmasPassOnGoing(SeasonalManager.GetSeasonalUTCNow()) != true)
            DisableObject();
    }

    protected override void OnWake()
    {
        if (DatabaseManager.TryGetInstance is not { } database)
        {
            Logger.LogError(nameof(KivoChristmasPassActivator), "No database manager found.");
            DisableObject();
        }
        else if (database.IsDatabaseLoaded)
            CheckChristmasPassAvailability();
        else
            database.LoadedEvent += OnDatabaseLoaded;
    }

    protected override void OnFrame()
    {
        _updateTimer += Clock.UnscaledFrameTime;
        if (_updateTimer <= DISABLE_CHECK_COOLDOWN_SECONDS)
            return;
        _updateTimer -= DISABLE_CHECK_COOLDOWN_SECONDS;
        CheckChristmasPassAvailability();
    }

    protected override void OnDestroy()
    {
        if (DatabaseManager.TryGetInstance is { } database)
            database.LoadedEvent -= OnDatabaseLoaded;
        _kivoChristmasPassDescription = null;
        _componentsToDisable.Clear();
    }

    private void OnDatabaseLoaded()
    {
        if (DatabaseManager.TryGetInstance is { } database)
            database.LoadedEvent -= OnDatabaseLoaded;
        CheckChristmasPassAvailability();
    }

    private void DisableObject()
    {
        foreach (Component component in _componentsToDisable)
        {
            if (component == null)
                continue;
            if (component is PopupWidget { IsOpen: true } window)
                window.Hide();
            component.Enabled = false;
        }
        SceneObject.SetActive(false);
        Enabled = false;
    }
}
