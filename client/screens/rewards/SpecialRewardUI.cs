/*
 * Fills and toggles one reward section of a popup. A caller stores the amount with SetQuantity and
 * can set an icon, a replacement title and extra texts; Display then activates the container and
 * writes the title and the amount. SetQuantity alone changes nothing on screen, so it has to come
 * before Display. Hide deactivates the section and, if it was shown, ends the title override.
 */
using System.Globalization;
using Zorvik.UI;

namespace Zorvik.Kivo.UI;

/// <summary>The part of a popup that shows one type of special reward.</summary>
[Storable]
public sealed class SpecialRewardUI
{
    [Authored]
    internal SpecialReward _definition = new();

    [Authored(isOptional: false)]
    internal SceneObject? _container;

    [Authored(isOptional: false)]
    internal Image? _icon;

    [Authored(isOptional: false)]
    internal Label? _title;

    [Authored(isOptional: false)]
    internal Label? _amount;

    /// <summary>For additional information.</summary>
    [Authored]
    internal List<Label> _facultativeTexts = [];

    [Authored]
    internal string _amountPrefix = "";

    /// <summary>
    /// Set by OverrideTitleText. While it is true, Display leaves the title label alone.
    /// </summary>
    private bool _titleTextOverriden;
    private bool _isShown;
    private int _quantity;

    public SceneObject? Container => _container;
    public int Quantity => _quantity;

    private string ContainerName => _container != null ? _container.Name : "???";

    public void SetIcon(Sprite? icon)
    {
        if (_icon != null)
            _icon.Sprite = icon;
        else
            Logger.LogError(nameof(SpecialRewardUI), $"Unable to set sprite on {ContainerName} reward as icon is null.");
    }

    /// <summary>Replaces the title until the reward is closed.</summary>
    public void OverrideTitleText(string? titleText)
    {
        if (_title == null)
        {
            Logger.LogError(nameof(SpecialRewardUI), $"Unable to set text on {ContainerName} reward as test is null.");
            return;
        }
        if (titleText is null)
        {
            Logger.LogError(nameof(SpecialRewardUI), "Text to override title is null ! ");
            return;
        }
        // Automatic translation goes off first, so that it can't write over the custom text.
        Localize(false);
        _title.Text = titleText;
        _titleTextOverriden = true;
    }

    public void SetQuantity(int quantity) => _quantity = quantity;

    public void SetSpecificTexts(IReadOnlyList<string> texts)
    {
        // Stops at the shorter list: with 3 texts and 2 labels the third text is dropped; with 1
        // text the second label keeps its old one.
        for (int i = 0; i < texts.Count && i < _facultativeTexts.Count; i++)
            _facultativeTexts[i].Text = texts[i];
    }

    public void Display()
    {
        _isShown = true;
        if (_container != null)
            _container.SetActive(true);
        // A quantity of 0 or less hides the amount label, although its text is still written
        // below.
        if (_amount != null)
            _amount.SceneObject.SetActive(_quantity > 0);
        // Null tells SetTexts to keep the label's current text.
        string? title = _titleTextOverriden ? null : _definition.Title.Text;
        SetTexts(title, _amountPrefix + _quantity.ToString(CultureInfo.InvariantCulture));
    }

    public void Hide()
    {
        if (_container != null)
            _container.SetActive(false);
        // Hiding a section that isn't shown keeps the override, so a title set before Display
        // survives a Hide in between.
        if (_isShown && _titleTextOverriden)
        {
            _titleTextOverriden = false;
            Localize(true);
        }
        _isShown = false;
    }

    public void SetTexts(string? title, string? amount)
    {
        if (title is not null && _title != null)
            _title.Text = title;
        if (amount is not null && _amount != null)
            _amount.Text = amount;
    }

    /// <summary>Sets whether the title is translated automatically.</summary>
    private void Localize(bool isLocalized)
    {
        if (_title!.GetComponent<LocalizedRichText>() is { } localized)
            localized.Enabled = isLocalized;
    }
}
