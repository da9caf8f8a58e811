/*
 * Fills a grid with one card per entry of a fixed league table, and loads a background sprite for
 * each card. Fill hides the template, clears the old cards and clones new ones; the card class
 * only sets texts, images and its locked look. Cards and table entries share their index, and
 * Clear relies on this to find the sprite that belongs to a card. Clear runs before each refill
 * and when the panel is destroyed, so loads and releases stay paired.
 */
using System.Globalization;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Single.UI;

/// <summary>An early version of the league selection, with three cards.</summary>
public sealed class MainMenuSinglePlayerPreviewer : MainMenuPanel
{
    private const string TrackBackgrounds = "Kivo/Sprites/Tracks/";

    /// <summary>
    /// The order matters: it is the order of the cards, the first entry is the unlocked one, and
    /// Clear uses the same index to build the sprite path.
    /// </summary>
    private static readonly (int Max, int Min, string Background)[] _leagues = [(8, 7, "Larkmoor"), (6, 5, "Valdoro"), (4, 1, "Skarfjall")];

    [Authored]
    internal Transform? _leagueGridRoot;

    [Authored]
    internal SinglePlayerLeagueSelectorItem? _leagueGridItemTemplate;

    private readonly List<SinglePlayerLeagueSelectorItem> _leagueGridItems = [];

    public IReadOnlyList<SinglePlayerLeagueSelectorItem> LeagueGridItems => _leagueGridItems;

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        Fill();
    }

    internal void Fill()
    {
        if (_leagueGridItemTemplate != null)
            _leagueGridItemTemplate.Hide();
        Clear();
        foreach ((int max, int min, string background) in _leagues)
        {
            // The references don't change during the loop, so either every league gets a card or
            // none does. That keeps card indexes equal to table indexes.
            if (_leagueGridRoot == null || _leagueGridItemTemplate == null)
            {
                Log.Warning("[MainMenuSinglePlayerPreviewer] Try to add league item but missing instpector reference link, Abort");
                continue;
            }
            SinglePlayerLeagueSelectorItem item = Clone(_leagueGridItemTemplate, _leagueGridRoot);
            item.SetLeagueTitle(max, min);
            // The sprite is handed to the card through the callback, so the rest of the setup
            // doesn't wait for it.
            SpriteLoaderHelper.LoadAsyncSprite(TrackBackgrounds + background, item.SetBackgroundImage);
            // The card isn't in the list yet, so the count is 0 only for the first one: 8-7 is
            // unlocked, while 6-5 and 4-1 are locked.
            if (_leagueGridItems.Count == 0)
                item.Unlock();
            else
                item.Lock();
            item.Show();
            _leagueGridItems.Add(item);
        }
    }

    protected override void OnDestroy()
    {
        Clear();
        base.OnDestroy();
    }

    private void Clear()
    {
        for (int i = 0; i < _leagueGridItems.Count; i++)
        {
            // Uses the same path and callback as the load in Fill, and must run before the list is
            // cleared because the list supplies both.
            SpriteLoaderHelper.ReleaseSprite(TrackBackgrounds + _leagues[i].Background, callback: _leagueGridItems[i].SetBackgroundImage);
            if (_leagueGridItems[i] != null)
                _leagueGridItems[i].Destroy();
        }
        _leagueGridItems.Clear();
    }
}

/// <summary>A card of the league selection.</summary>
public sealed class SinglePlayerLeagueSelectorItem : Component
{
    [Authored]
    internal Image _leagueBackgroundImage = null!;

    [Authored]
    internal Label _leagueTitleText = null!;

    [Authored]
    internal SceneObject _statusGroup = null!;

    [Authored]
    internal Label _completionText = null!;

    [Authored]
    internal Label _groupInfoText = null!;

    [Authored]
    internal Image _lockFadeImage = null!;

    [Authored]
    internal Image _lockedImage = null!;

    [Authored]
    internal Color _lockedColor = new(0.5f, 0.5f, 0.5f);

    public void SetLeagueTitle(int max, int min)
    {
        _leagueTitleText.Text = string.Create(CultureInfo.InvariantCulture, $"[LEAGUE {max}-{min} CHALLENGES]");
        SceneObject.Name = string.Create(CultureInfo.InvariantCulture, $"[League{max}-{min}Item]");
    }

    /// <summary>
    /// The fade image gets the same sprite as the background, so both show the same track when the
    /// card is locked.
    /// </summary>
    public void SetBackgroundImage(Sprite? sprite) => _leagueBackgroundImage.Sprite = _lockFadeImage.Sprite = sprite;

    public void SetStatus(string completionText, string groupInfoText)
    {
        _completionText.Text = completionText;
        _groupInfoText.Text = groupInfoText;
    }

    public void Lock() => SetLocked(true);

    public void Unlock() => SetLocked(false);

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    public void Destroy() => Destroy(SceneObject);

    /// <summary>
    /// A locked card shows both lock images, greys its title and hides the status group. Unlocking
    /// reverses all four, so a card can be switched either way at any time.
    /// </summary>
    private void SetLocked(bool isLocked)
    {
        _lockedImage.Enabled = isLocked;
        _lockFadeImage.Enabled = isLocked;
        _leagueTitleText.Color = isLocked ? _lockedColor : Color.White;
        _statusGroup.SetActive(!isLocked);
    }
}
