/*
 * Keeps a group of buttons in step with the shop's current offers. On the first frame the
 * component subscribes to the offers manager and the menu navigator and also reads their present
 * state, since the events only report later changes. UpdateOffers rebuilds the buttons under
 * _anchor, while Show decides whether _root is visible; neither calls the other. A click leads
 * through GoToOffersTab to the offers tab.
 */
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Tutorial;

namespace Zorvik.Kivo.Shop.UI.old;

/// <summary>A button for an offer that the shop highlights.</summary>
[Storable]
public sealed class SpecialOfferButton
{
    [Authored]
    internal SceneObject _template = null!;

    [Authored]
    internal string _itemID = "";

    /// <summary>Id of the offer in the store.</summary>
    public string ItemID => _itemID;

    /// <summary>
    /// Needs a Button somewhere in the template, because index 0 of an empty result would throw.
    /// The copy is activated here, so the template itself may stay inactive.
    /// </summary>
    public SceneObject Instantiate(Action onButtonClick)
    {
        SceneObject copy = EngineObject.Clone(_template);
        copy.SetActive(true);
        copy.GetComponentsInChildren<Button>(includeInactive: true)[0].Clicked.AddListener(onButtonClick);
        return copy;
    }
}

/// <summary>Shows buttons for current offers while the duel page is open. Players in the tutorial don't see any.</summary>
public sealed class SpecialOfferAdvertiser : Component
{
    [Authored]
    internal SceneObject _root = null!;

    [Authored]
    internal List<SpecialOfferButton> _buttonTemplates = [];

    [Authored]
    internal Transform _anchor = null!;

    private readonly List<SceneObject> _instantiated = [];

    private static bool IsInTutorial => TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague();

    public void Show(bool visible) => _root.SetActive(visible && !IsInTutorial);

    /// <summary>Updates the buttons. Offers without a button of their own aren't advertised here.</summary>
    public void UpdateOffers(List<IShopOffer>? newOffers)
    {
        foreach (SceneObject button in _instantiated)
            if (button != null)
                Destroy(button);
        _instantiated.Clear();
        foreach (IShopOffer offer in newOffers ?? [])
        {
            // Find takes the first template with the item's id. With templates for A and C, the
            // offers C, B and A give two buttons, C created before A.
            if (offer.StoreItem is not { } item || _buttonTemplates.Find(button => button.ItemID == item.Id) is not { } found)
                continue;
            SceneObject button = found.Instantiate(GoToOffersTab);
            _instantiated.Add(button);
            button.Transform.SetParent(_anchor, keepWorldPlace: false);
        }
    }

    /// <summary>
    /// Null has no page, so a missing focus hides the buttons.
    /// </summary>
    public void OnNavigatorChangedFocus(MainMenuNavigatorButton? button) => Show(button?.Page == MainMenuPage.Duel);

    // Bound to each of the buttons.
    public void GoToOffersTab()
    {
        // Show tests the tutorial only when it is called, so the state may have changed by the
        // time of a click.
        if (!IsInTutorial)
            ShopMenuPanel.Open(ShopSectionCategory.OfferTab);
    }

    protected override void OnFirstFrame()
    {
        if (ShopOffersManager.TryGetInstance is { } offers)
        {
            offers.OffersChangedEvent += UpdateOffers;
            UpdateOffers(offers.CurrentOffers());
        }
        if (MainMenuNavigator.TryGetInstance is not { } pages)
            return;
        pages.ChangeFocusEvent += OnNavigatorChangedFocus;
        OnNavigatorChangedFocus(pages.FocusedButton);
    }

    protected override void OnDestroy()
    {
        if (ShopOffersManager.TryGetInstance is { } offers)
            offers.OffersChangedEvent -= UpdateOffers;
        if (MainMenuNavigator.TryGetInstance is { } pages)
            pages.ChangeFocusEvent -= OnNavigatorChangedFocus;
        _instantiated.Clear();
    }
}
