using System.Globalization;
using Purchase;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Lists the player's helmets. The default helmets, which all players have, come last.</summary>
public sealed class HelmetSelectorPanel : Component
{
    [Authored]
    internal Transform _scrollContent = null!;

    /// <summary>Template for each helmet.</summary>
    [Authored]
    internal HelmetSelectorButton _helmetSelectorButton = null!;

    private readonly Dictionary<int, HelmetSelectorButton> _helmetButtons = [];
    private KivoPlayerProfile? _kivoPlayerProfile;
    private Listeners<Action<int>> _helmetChanged;

    public event Action<int> HelmetChanged
    {
        add => _helmetChanged.Add(value);
        remove => _helmetChanged.Remove(value);
    }

    public int HelmetUID { get; private set; }

    /// <inheritdoc cref="PlayerNumberSelectorPanel.SelectedButton"/>
    public SceneObject? SelectedButton =>
        (_helmetButtons.GetValueOrDefault(HelmetUID) ?? _helmetButtons.Values.FirstOrDefault())?.SceneObject;

    private static KivoDataCatalog? Series => DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>();

    public void Init()
    {
        _kivoPlayerProfile = KivoPlayerProfile.Current;
        if (_kivoPlayerProfile is not { } player || Series is not { } series)
            return;
        player.HelmetChanged += CheckHelmetChanged;
        foreach (KivoHelmet helmet in series.GetAllKivoHelmets(currentSeason: true))
            if (helmet is { IsDefault: true, TexturePath.Length: > 0 })
                Add(helmet);
        CheckHelmetChanged(player.Helmet);
    }

    public void SetSelectedHelmetID(int helmetUID)
    {
        HelmetUID = helmetUID;
        _helmetChanged.Alive?.Invoke(helmetUID);
    }

    /// <param name="caller">The component that shows the panel. Required if isDisplayed is true.</param>
    public void DisplaySelf(bool isDisplayed, Component? caller = null)
    {
        SceneObject.SetActive(isDisplayed);
        if (!isDisplayed)
            return;
        if (_kivoPlayerProfile is null)
            Init();
        AddOfficialHelmets();
        if (caller == null)
        {
            Logger.LogError(nameof(HelmetSelectorPanel), "The component that shows the selector is mandatory");
            return;
        }
        // Load these pictures before the pictures of panels that the player has left.
        SpriteLoaderHelper.ResetLowPriorityStack();
        foreach (HelmetSelectorButton button in _helmetButtons.Values)
        {
            button.Load();
            button.SetAsSelected(HelmetUID);
        }
    }

    public void OnParentPanelDestroyed()
    {
        if (_kivoPlayerProfile is { } player)
            player.HelmetChanged -= CheckHelmetChanged;
        _kivoPlayerProfile = null;
    }

    /// <summary>Adds the official helmets that the player owns, in the order of their teams.</summary>
    private void AddOfficialHelmets()
    {
        if (_kivoPlayerProfile is not { } player || Series is not { } series)
            return;
        List<KivoHelmet> helmets = series.GetAllKivoHelmets(currentSeason: false);
        var places = new Dictionary<int, List<KivoHelmet>>();
        int last = 0;
        KivoInventoryProfile inventory = player.KivoInventoryProfile;
        foreach (string item in inventory.GetOwnedItemUids(PurchaseType.OfficialHelmet))
        {
            if (
                !inventory.IsItemOwned(item, PurchaseType.OfficialHelmet)
                || !int.TryParse(item, CultureInfo.InvariantCulture, out int id)
                || helmets.Find(helmet => helmet.UniqueID == id) is not { } owned
            )
                continue;
            last = series.TryRegisterHelmetInDictionnary(owned, places);
        }
        for (int place = last; place >= 0; place--)
        {
            foreach (KivoHelmet helmet in places.GetValueOrDefault(place, []))
                AddFirst(helmet);
        }
    }

    /// <summary>Adds the player's current helmet if it's missing, for example because it was a reward.</summary>
    private void CheckHelmetChanged(int helmetUID)
    {
        if (_helmetButtons.Count == 0 || _helmetButtons.ContainsKey(helmetUID))
            return;
        if (Series?.GetAllKivoHelmets(currentSeason: false).Find(helmet => helmet.UniqueID == helmetUID) is { } worn)
            AddFirst(worn);
        else
            Logger.LogError(nameof(HelmetSelectorPanel), $"Couldn't add helmet selection for #{helmetUID}");
    }

    private void AddFirst(KivoHelmet helmet)
    {
        if (!_helmetButtons.ContainsKey(helmet.UniqueID))
            Add(helmet).Transform.SetAsFirstSibling();
    }

    private HelmetSelectorButton Add(KivoHelmet helmet)
    {
        HelmetSelectorButton button = EngineObject.Clone(_helmetSelectorButton, _scrollContent);
        button.SceneObject.SetActive(true);
        button.Init(helmet);
        _helmetButtons[helmet.UniqueID] = button;
        return button;
    }
}
