using Zorvik.Inputs;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>The strip above a scene's screens, with a way back for fingers; keys and gamepads have their own.</summary>
public sealed class UIHeaderMenu : IMenu
{
    [Authored(Optional = true)] internal Button? _buttonGoBack;
    [Authored(Optional = true)] internal TextCounter? _playerDollars, _playerGold;

    /// <summary>Stands for currencies that the header doesn't show.</summary>
    [Authored(Optional = true)] internal BlankCounter? _defaultCounter;

    private readonly Preventer<object> _buttonPreventer = new();
    private bool _shouldDisplayBackButton;

    public Button? ButtonGoBack => _buttonGoBack;
    public TextCounter? PlayerDollars => _playerDollars;
    public TextCounter? PlayerGold => _playerGold;
    public BlankCounter? DefaultCounter => _defaultCounter;

    /// <summary>Whoever advertises something in the header brings it here.</summary>
    public BundledMenuContainer<IMenu>? DiscountBannerUIContainer { get; set; }

    /// <summary>Where amounts of a currency fly to.</summary>
    public ICounter? GetTextCounterForConsumable(Consumable currency) => currency switch
    {
        Consumable.ResourcePoint => _playerDollars,
        Consumable.KivoTicket => _playerGold,
        _ => _defaultCounter,
    };

    public void ShouldDisplayBackButton(bool display)
    {
        _shouldDisplayBackButton = display;
        UpdateBackButton(InputManager.IsTouchActive);
    }

    public void AddButtonPreventer(object preventer) => _buttonPreventer.Add(preventer);
    public void RemoveButtonPreventer(object preventer) => _buttonPreventer.Remove(preventer);

    /// <summary>Nobody is against it.</summary>
    public bool CanUse() => _buttonPreventer.IsEmpty();

    // Bound to the button.
    public void OnBackButtonPressed() => MenuContext.MenuContextManager.Back();

    protected override void OnEnable()
    {
        base.OnEnable();
        InputManager.OnTouchIsActive += UpdateBackButton;
        UpdateBackButton(InputManager.IsTouchActive);
    }

    protected override void OnDestroy()
    {
        InputManager.OnTouchIsActive -= UpdateBackButton;
        _buttonPreventer.Delete();
        DiscountBannerUIContainer = null;
        base.OnDestroy();
    }

    private void UpdateBackButton(bool isTouchActive)
    {
        if (_buttonGoBack != null) _buttonGoBack!.SceneObject.SetActive(_shouldDisplayBackButton && isTouchActive);
    }
}
