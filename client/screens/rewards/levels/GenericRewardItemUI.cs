/*
 * Drives one reward box. The owner sets Amount and then calls DisplayAmount, as setting the
 * property alone doesn't refresh the box; LoadImage fills the picture separately.
 */
using System.Globalization;
using Zorvik.Common;

namespace Zorvik.Kivo.UI;

/// <summary>A small box for one type of reward. Hidden if the amount is 0.</summary>
[Storable]
public sealed class GenericRewardItemUI
{
    [Authored]
    internal SceneObject? _container;

    [Authored]
    internal Label? _amountText;

    [Authored]
    internal string _amountPrefix = "";

    [Authored]
    internal Image? _rewardImage;

    /// <summary>Shown while the image is loading.</summary>
    [Authored]
    internal SceneObject? _loadingIcon;

    public int Amount { get; set; }
    public SceneObject? Container => _container.Alive;
    public Label? AmountText => _amountText.Alive;

    public void DisplayAmount()
    {
        Container?.SetActive(Amount > 0);
        // The text is written even when the box is hidden. With the prefix "+" and an amount of 3
        // it reads "+3".
        if (AmountText is { } text)
            text.Text = _amountPrefix + Amount.ToString(CultureInfo.InvariantCulture);
    }

    public void LoadImage(string path)
    {
        if (_rewardImage == null)
            return;
        // The icon goes on before the request, because the callback that turns it off may come at
        // any time after it.
        _loadingIcon?.SetActive(true);
        UIHelpers.LoadImage(path, _rewardImage, _ => _loadingIcon?.SetActive(false), typeof(GenericRewardItemUI));
    }
}
