using System.Collections;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>An item that a discounted pack contains.</summary>
public sealed class DiscountItem : Component
{
    [Authored]
    internal Image _image = null!;

    [Authored]
    internal Label _value = null!;

    /// <summary>Moves the amount to the header. Must be on the same object as the amount's text.</summary>
    [Authored]
    internal TextCounterTransfertAnimation _textCounterAnimation = null!;

    private bool _isConsumable;
    private bool _shouldCreateAlternateStart;
    private SceneObject? _alternateStart;
    private Transform? _alternateStartModel;

    /// <param name="alternateStartModel">
    /// The parent of the point from which the amount flies to the header after the purchase. The amount appears in front of the parent's other
    /// children.
    /// </param>
    /// <param name="currency">The currency of an amount; null for other items.</param>
    public void InitializeItem(
        Sprite? picture,
        int count,
        string name,
        DiscountPanel.ItemType type,
        Transform alternateStartModel,
        Consumable? currency
    )
    {
        _alternateStartModel = alternateStartModel;
        _isConsumable = type == DiscountPanel.ItemType.Consumable;
        _image.Sprite = picture;
        _image.Enabled = picture != null;
        DiscountPanel.SetCounter(_textCounterAnimation, currency, count);
        _value.Text = DiscountPanel.FormatDiscountItem(count, name, type);
        _shouldCreateAlternateStart = _isConsumable && _alternateStart is null;
    }

    public IEnumerator AnimateCurrencyRoutine()
    {
        if (!_isConsumable)
            yield break;
        _textCounterAnimation.StartAnimation();
        while (_textCounterAnimation.IsStarted)
            yield return null;
    }

    public void SkipCurrencyAnimationRoutine()
    {
        if (_isConsumable && !_textCounterAnimation.IsFinished)
            _textCounterAnimation.SkipAnimation();
    }

    public void ReleaseItem()
    {
        if (_textCounterAnimation.IsStarted)
            _textCounterAnimation.SkipAnimation();
        if (_alternateStart is { } start && start != null)
            Destroy(start);
        _alternateStart = null;
        _shouldCreateAlternateStart = false;
    }

    /// <summary>Creates the object from which the amount flies. Runs late in the frame, when the layout has positioned the item.</summary>
    protected override void OnLateFrame()
    {
        if (!_shouldCreateAlternateStart)
            return;
        _shouldCreateAlternateStart = false;
        _alternateStart = UIHelpers.CreateTransformDuplicate(_textCounterAnimation.SceneObject, _alternateStartModel!);
        _textCounterAnimation.AlternateStart = _alternateStart.GetComponent<UITarget>();
    }
}
