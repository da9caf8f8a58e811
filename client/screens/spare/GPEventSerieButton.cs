/*
 * Switches a pair of buttons between four states: play, retry, locked by another event and locked
 * until a date. Each Setup method first calls Show to choose the visible part, then sets the text,
 * and ends by locking or unlocking. Only the play and retry modes replace the click action,
 * through Call. Both locked modes reuse the play button as the carrier of their text.
 */
using System.Globalization;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Starts, continues or retries a series, or shows why it's locked.</summary>
public sealed class GPEventSerieButton : Component
{
    [Authored]
    internal Button _playSerieButton = null!;

    [Authored]
    internal Button _retrySerieButton = null!;

    [Authored]
    internal LocalizedRichText _playSerieButtonText = null!;

    [Authored]
    internal Label _retrySerieButtonText = null!;

    /// <summary>Text with the placeholder "%%time%%".</summary>
    [Authored]
    internal LocalizedRichText _lockedByDateText = null!;

    // The text for a paid retry contains "%%price%%".
    [Authored]
    internal LocalizedString _paidRetryLocalizedUID = new();

    [Authored]
    internal LocalizedString _freeRetryLocalizedUID = new();

    /// <summary>Text with the placeholder "%%eventName%%", for a series that is still locked.</summary>
    [Authored]
    internal LocalizedString _lockedLocalizedUID = new("GP_SERIE_LOCKED");

    [Authored]
    internal Color _ownSeasonPassColor = KivoConstants.OWN_SEASON_PASS_COLOR;

    public void Lock() => SetLocked(true);

    public void Unlock() => SetLocked(false);

    public void SetLocked(bool locked)
    {
        // Sets both buttons, whichever is visible, so the state still holds if Show switches
        // between them.
        _playSerieButton.Interactable = _retrySerieButton.Interactable = !locked;
        Color textColor = locked ? Color.Grey : Color.White;
        _retrySerieButtonText.Color = textColor;
        // The Label must be on the same object as the localized text, otherwise this throws.
        _playSerieButtonText.GetComponent<Label>()!.Color = textColor;
        if (locked)
            _lockedByDateText.GetComponent<Label>()!.Color = Color.Grey;
    }

    public void SetupPlaySerieMode(bool isFirstSession, Action? onClick)
    {
        Show(_playSerieButtonText);
        _playSerieButtonText.SetUniqueId(isFirstSession ? "GPEVENTS_SERIE_START_BUTTON" : "COMMON_CONTINUE");
        Call(_playSerieButton, onClick);
        Unlock();
    }

    /// <param name="sessionsToRetry">Names of the sessions.</param>
    /// <param name="remainingFreeRetries">0 hides the number.</param>
    public void SetupRetryMode(string sessionsToRetry, int serieRetryCost, int remainingFreeRetries, bool seasonPass, Action? onClick)
    {
        Show(_retrySerieButton);
        string price;
        // The cost is checked first: with a cost of 1 or more the paid text is used, even if free
        // retries remain.
        if (serieRetryCost >= 1)
        {
            // For a cost of 5, "%%price%%" becomes "5" and the ticket icon follows the text.
            price =
                $"{_paidRetryLocalizedUID.Text.Replace("%%price%%", $"{serieRetryCost}", StringComparison.Ordinal)} {TextIcon.KIVO_TICKETS}";
        }
        else if (remainingFreeRetries > 0)
        {
            // With two free retries left, "×2" is added to the text.
            price = string.Create(CultureInfo.InvariantCulture, $"{_freeRetryLocalizedUID.Text} ×{remainingFreeRetries}");
        }
        else
        {
            price = _freeRetryLocalizedUID.Text;
        }
        // For session "Q1" this reads "Q1: " and the price, with the season pass icon in front if
        // the player has one.
        _retrySerieButtonText.Text = $"{(seasonPass ? TextIcon.SEASON_PASS + " " : "")}{sessionsToRetry}: {price}";
        _retrySerieButton.TargetGraphic!.Color = seasonPass ? _ownSeasonPassColor : Color.Red;
        Call(_retrySerieButton, onClick);
        Unlock();
    }

    public void SetupLockedSerieMode(string sessionName)
    {
        Show(_playSerieButtonText);
        _playSerieButtonText.SetUniqueId(_lockedLocalizedUID.Identifier);
        _playSerieButtonText.AddReplacementString("%%eventName%%", sessionName);
        // The listeners of an earlier setup stay attached; it is Interactable that disables the
        // button.
        Lock();
    }

    public void SetupLockedDateSerieMode(string remainingTime)
    {
        Show(_lockedByDateText);
        _lockedByDateText.AddReplacementString("%%time%%", remainingTime);
        Lock();
    }

    private static void Call(Button button, Action? onClick)
    {
        // Clears the earlier listeners first, or each new setup would add another action to the
        // same click. A null action leaves the button without any.
        button.Clicked.RemoveAllListeners();
        if (onClick is not null)
            button.Clicked.AddListener(onClick);
    }

    /// <summary>Shows either the retry button, or the play button with one of its two texts.</summary>
    private void Show(Component part)
    {
        // Compares by reference, so pass one of this class's own fields. _retrySerieButton turns
        // the play button and both texts off; either text turns the play button on and the other
        // text off.
        _retrySerieButton.SceneObject.SetActive(ReferenceEquals(part, _retrySerieButton));
        _playSerieButton.SceneObject.SetActive(!ReferenceEquals(part, _retrySerieButton));
        _playSerieButtonText.SceneObject.SetActive(ReferenceEquals(part, _playSerieButtonText));
        _lockedByDateText.SceneObject.SetActive(ReferenceEquals(part, _lockedByDateText));
    }
}
