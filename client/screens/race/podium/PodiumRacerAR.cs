/*
 * Fills the podium card from an EventWinner and skips labels or images that aren't set. OnWake
 * keeps the nickname's own colour, because Display overwrites it for the local player and restores
 * it for another driver. The flag sprite comes from PortraitManager and is released when the flag
 * changes or the card is destroyed.
 */
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>The card above a car on the podium: flag, position, name and league points.</summary>
public sealed class PodiumRacerAR : Component
{
    private const int Unranked = -1;

    [Authored]
    internal Image? _portrait;

    [Authored]
    internal Label? _textRank;

    [Authored]
    internal Label? _textNickname;

    [Authored]
    internal Label? _textPoints;

    [Authored]
    internal Color _currentPlayerNicknameColor = Color.White;

    private Sprite? _portraitSprite;
    private Color _originalNicknameTextColor = Color.White;

    public void Display(EventWinner eventWinner)
    {
        ShowFlag(eventWinner.FlagCountryCode);
        if (_textRank is not null)
        {
            _textRank.SceneObject.SetActive(eventWinner.Rank != Unranked);
            if (eventWinner.Rank != Unranked)
                _textRank.Text = LocalizationTools.FormatOrdinal(eventWinner.Rank);
        }
        if (_textNickname is not null)
        {
            _textNickname.Text = Label.WithoutTags(eventWinner.Nickname);
            _textNickname.Color = PodiumRacer.IsCurrentPlayer(eventWinner) ? _currentPlayerNicknameColor : _originalNicknameTextColor;
        }
        // Math.Round takes a half to the even number: 12.5 gives 12 and 13.5 gives 14. The cast to
        // int also makes -0.4 appear as 0 and not as -0.
        if (_textPoints is not null)
            _textPoints.Text = $"{(int)Math.Round(eventWinner.DeltaLeaguePoints)}";
    }

    protected override void OnWake()
    {
        if (_textNickname is not null)
            _originalNicknameTextColor = _textNickname.Color;
    }

    protected override void OnDestroy()
    {
        PortraitManager.ReleaseSprite(_portraitSprite);
        if (_portrait != null)
            _portrait.Sprite = null;
        _portraitSprite = null;
    }

    private void ShowFlag(string countryCode)
    {
        if (_portrait is null)
            return;
        // The card holds one sprite at a time. The old one is released before the field is
        // overwritten, as nothing here would refer to it afterwards.
        PortraitManager.ReleaseSprite(_portraitSprite);
        _portraitSprite = PortraitManager.LoadFlag(countryCode);
        _portrait.Sprite = _portraitSprite;
    }
}
