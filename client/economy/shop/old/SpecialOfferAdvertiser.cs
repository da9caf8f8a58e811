using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Tutorial;

namespace Zorvik.Kivo.Shop.UI.old;

/// <summary>What advertises one thing of the store.</summary>
[Storable]
public sealed class SpecialOfferButton
{
    [Authored] internal SceneObject _template = null!;
    [Authored] internal string _itemID = "";

    public string ItemID => _itemID;

    public SceneObject Instantiate(Action onButtonClick)
    {
        SceneObject copy = EngineObject.Clone(_template);
        copy.SetActive(true);
        copy.GetComponentInChildren<Button>(includeInactive: true)?.Clicked.AddListener(onButtonClick);
        return copy;
    }
}

/// <summary>Tells on the duel's page what the shop has in front. Beginners aren't told.</summary>
public sealed class SpecialOfferAdvertiser : Component
{
    [Authored] internal SceneObject _root = null!;
    [Authored] internal SpecialOfferButton[] _buttonTemplates = [];
    [Authored] internal Transform _anchor = null!;

    private readonly List<SceneObject> _instantiated = [];

    public void Show(bool visible) => _root.SetActive(visible && !TutorialManager.IsPlayerInTutorialLeague());

    public void UpdateOffers(List<IShopOffer>? newOffers)
    {
        foreach (SceneObject button in _instantiated) EngineObject.Destroy(button);
        _instantiated.Clear();
        foreach (IShopOffer offer in newOffers ?? [])
        {
            if (offer.StoreItem is not { } item || Array.Find(_buttonTemplates, button => button.ItemID == item.Id) is not { } template) continue;
            SceneObject button = template.Instantiate(GoToOffersTab);
            button.Transform.SetParent(_anchor, keepWorldPlace: false);
            _instantiated.Add(button);
        }
    }

    public void OnNavigatorChangedFocus(MainMenuNavigatorButton? button) => Show(button != null && button!.Page == MainMenuPage.Duel);

    // Bound to the buttons.
    public void GoToOffersTab()
    {
        if (!TutorialManager.IsPlayerInTutorialLeague()) ShopMenuPanel.Open(ShopSectionCategory.OfferTab);
    }

    protected override void OnFirstFrame()
    {
        if (ShopOffersManager.TryGetInstance is { } offers)
        {
            offers.OffersChangedEvent += UpdateOffers;
            UpdateOffers(offers.CurrentOffers());
        }
        if (MainMenuNavigator.TryGetInstance is not { } pages) return;
        pages.ChangeFocusEvent += OnNavigatorChangedFocus;
        OnNavigatorChangedFocus(pages.FocusedButton);
    }

    protected override void OnDestroy()
    {
        if (ShopOffersManager.TryGetInstance is { } offers) offers.OffersChangedEvent -= UpdateOffers;
        if (MainMenuNavigator.TryGetInstance is { } pages) pages.ChangeFocusEvent -= OnNavigatorChangedFocus;
    }
}
