/*
 * Keeps one card per season in a dictionary and matches it with the catalog and the player's
 * profiles. Prepare can create the cards ahead of time; Open creates those that are missing,
 * initializes them all and requests the profiles, and the response then adds, refreshes and
 * removes cards. New cards come from FindTile and start hidden, so Arrange has to run after the
 * cards have changed to order and show them.
 */
using System.Collections;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>The overview of all seasons that are announced, open or showing results.</summary>
public sealed class GPEventUISeasonOverviewSubPanel : IGPEventUISubPanel
{
    private const int NB_EVENT_TO_ALIGN_LEFT = 3;

    [Authored]
    internal GPEventUIItem _seasonOverviewItemTemplate = null!;

    [Authored]
    internal HorizontalLayout _seasonOverviewItemRoot = null!;

    /// <summary>Replaces the list if there are no seasons.</summary>
    [Authored]
    internal SceneObject? _noSeason;

    private readonly GPEventHelper.KivoEventDescriptionComparer _kivoEventDescriptionComparer = new();
    /// <summary>
    /// Keyed by the season's UID. It can hold cards whose season isn't in the catalog, so it may
    /// have more entries than there are visible cards.
    /// </summary>
    private readonly Dictionary<int, GPEventUIItem> _seasonOverviewItems = [];
    /// <summary>
    /// Set only while a request is pending, which stops a second one from being sent when the page
    /// is opened again.
    /// </summary>
    private GSGetSeasonOverviewRequest? _getSeasonsOverviewRequest;

    /// <summary>The button of the first season that can be opened.</summary>
    public override SceneObject? FirstSelectable =>
        _seasonOverviewItems
            .Values.Where(static tile => tile.SceneObject.ActiveInHierarchy && tile.ActionButton.Interactable)
            .OrderBy(static tile => tile.Transform.SiblingIndex)
            .FirstOrDefault()
            ?.ActionButton.SceneObject
        ?? base.FirstSelectable;

    public override void Open(EventMainMenu menu, KivoEventAgent? agent)
    {
        base.Open(menu, agent);
        ShowMenuWidgets(showNavigator: true, showHeader: true, showResearchSlots: false);
        // Cards made by Prepare are reused, but they are initialized again here, and that restarts
        // the countdowns that Prepare had stopped.
        foreach (GPEventSeasonDescription season in GPEventHelper.GetOnGoingGPEventSeasonDescriptions())
            MakeTile(season);
        // Shows the cards before the profiles arrive, so the page isn't empty while the request is
        // pending.
        Arrange();
        LaunchGetSeasonsOverviewRequest();
    }

    /// <summary>Creates the cards of the seasons, one per frame. The countdowns only start when the page is opened.</summary>
    internal IEnumerator Prepare()
    {
        foreach (GPEventSeasonDescription season in GPEventHelper.GetOnGoingGPEventSeasonDescriptions())
        {
            // The player may open the page in the meantime.
            if (SceneObject.ActiveInHierarchy)
                yield break;
            // The hold covers only the creation of one card and ends before the frame is yielded.
            // The finally block lifts it even if creating the card throws an exception.
            SetPicturesHeld(true);
            try
            {
                // Initializing a card may start its countdown, so it is stopped right away. The
                // card itself stays in the dictionary and can still be used.
                MakeTile(season).OnParentDestroyed();
            }
            finally
            {
                SetPicturesHeld(false);
            }
            yield return null;
        }
        // Skipped if the page was opened in the meantime, because Open then arranges the cards
        // itself.
        Arrange();
    }

    private static void SetPicturesHeld(bool areHeld)
    {
        if (GPEventManager.TryGetInstance?.SeasonUIResourcesManager is { } pictures)
            pictures.IsHeld = areHeld;
    }

    public override void OnParentDestroyed()
    {
        foreach (GPEventUIItem tile in _seasonOverviewItems.Values)
            if (tile != null)
                tile.OnParentDestroyed();
        _seasonOverviewItems.Clear();
    }

    private void LaunchGetSeasonsOverviewRequest()
    {
        if (_getSeasonsOverviewRequest is not null)
            return;
        _getSeasonsOverviewRequest = new GSGetSeasonOverviewRequest(OnGetSeasonOverviewProfiles);
        GSManager.Instance.AddRequest(_getSeasonsOverviewRequest);
    }

    private void OnGetSeasonOverviewProfiles(bool success, List<GPEventSeasonOverviewProfile>? profiles)
    {
        // Cleared before the result is examined, so that the page can ask again after a failure.
        _getSeasonsOverviewRequest = null;
        if (!success || profiles is null)
        {
            // Do nothing if the player has left the page.
            if (SceneObject.ActiveInHierarchy)
                GoHome();
            return;
        }
        // Has to be read before the cards change, because FirstSelectable depends on which cards
        // are active and can be pressed.
        bool hadButtons = FirstSelectable is not null;
        foreach (GPEventSeasonOverviewProfile profile in profiles)
        {
            if (!_seasonOverviewItems.ContainsKey(profile.DescriptionUID))
            {
                GPEventUIItem tile = FindTile(profile.DescriptionUID, $"{_seasonOverviewItemTemplate.Name}_{profile.DescriptionUID}");
                // Without a catalog entry the new card stays uninitialized and hidden. It still
                // receives its profile below, and Arrange passes over it.
                if (GPEventManager.FindSeason(profile.DescriptionUID) is { } season)
                {
                    tile.Initialize(this, season);
                }
                else
                {
                    Logger.LogWarning(
                        GetType().Name,
                        $"Season Description not found for ID: {profile.DescriptionUID}, Cancel initialization!"
                    );
                }
            }
            _seasonOverviewItems[profile.DescriptionUID].RefreshUIWithProfile(profile);
        }
        // Removes cards for which no profile came back: with cards 4, 5 and 6 and profiles for 4
        // and 6, card 5 goes. ToArray collects the keys before the loop starts to change the
        // dictionary.
        foreach (int gone in _seasonOverviewItems.Keys.Where(uid => !profiles.Exists(profile => profile.DescriptionUID == uid)).ToArray())
        {
            EngineObject.DestroyNow(_seasonOverviewItems[gone].SceneObject);
            _seasonOverviewItems.Remove(gone);
        }
        // Runs after the removal, so the positions are numbered without gaps and the notice for an
        // empty list appears if no card is left.
        Arrange();
        if (!SceneObject.ActiveInHierarchy || GPEventMainMenuPanel?.ParentMenu is not { } menu)
            return;
        // If the page had no buttons before, select one now. A selected button of the navigation bar stays selected.
        if (hadButtons || EventSystem.Current?.Selected?.GetComponent<MainMenuNavigatorButton>() is not null)
            menu.KeepSelection();
        else
            menu.RefreshSelection();
    }

    /// <summary>Sorts the seasons by their opening date. Seasons that aren't in the catalog stay hidden.</summary>
    private void Arrange()
    {
        var seasons = new List<IKivoEventDescription>();
        foreach (int uid in _seasonOverviewItems.Keys)
        {
            if (GPEventManager.FindSeason(uid) is { } season)
                seasons.Add(season);
            else
                LogError($"Tried to add null season event description ({uid}), handled but shouldn't happen");
        }
        seasons.Sort(_kivoEventDescriptionComparer);
        for (int i = 0; i < seasons.Count; i++)
        {
            GPEventUIItem tile = _seasonOverviewItems[seasons[i].UniqueID];
            // The position in the sorted list becomes the order on screen, and FirstSelectable
            // uses the same index to find the first card.
            tile.Transform.SiblingIndex = i;
            tile.SceneObject.SetActive(true);
        }
        // Up to three cards are centred; from the fourth on, the row starts at the left.
        _seasonOverviewItemRoot.ChildAlignment = seasons.Count <= NB_EVENT_TO_ALIGN_LEFT ? UiAnchor.TopCenter : UiAnchor.TopLeft;
        if (_noSeason != null)
            _noSeason.SetActive(seasons.Count == 0);
    }

    private GPEventUIItem MakeTile(GPEventSeasonDescription season)
    {
        GPEventUIItem tile = FindTile(season.UniqueID, $"SeasonOverviewItem_{season.Name}");
        tile.Initialize(this, season);
        return tile;
    }

    /// <summary>
    /// Returns the existing card or creates one. The name is used only for a new card, and an
    /// existing card is neither renamed nor hidden.
    /// </summary>
    private GPEventUIItem FindTile(int uid, string name)
    {
        if (_seasonOverviewItems.TryGetValue(uid, out GPEventUIItem? tile))
            return tile;
        tile = EngineObject.Clone(_seasonOverviewItemTemplate, _seasonOverviewItemRoot.Transform);
        tile.SceneObject.Name = name;
        tile.SceneObject.SetActive(false);
        _seasonOverviewItems[uid] = tile;
        return tile;
    }
}
