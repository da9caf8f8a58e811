/*
 * Loads and releases the images of the tile, and shows the player's points and rank. LoadSprites
 * releases the old sprites, starts one loader each for background, blazon and cars, and then shows
 * the one icon that belongs to the time state. PlayerInfos controls two groups, points and rank,
 * which SetupInfos hides first and then switches on separately, so one can appear without the
 * other.
 */
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Localization;

namespace Zorvik.UI;

// The images of the tile, and the player's result.
public sealed partial class LeagueCompetitionTile
{
    [Authored]
    internal ChampionshipDiapoNames? _diapoNamesDataAsset;

    [Authored]
    internal Image? _imageDiapoBackground;

    [Authored]
    internal Image? _imageDiapoBlazon;

    [Authored]
    internal Image? _imageDiapoCars;

    /// <summary>Indexed by <see cref="TimedTile.TimeState"/>.</summary>
    [Authored]
    internal Image?[] _competitionIcons = new Image?[(int)TimeState.Count];

    /// <summary>
    /// One loader per image, so that the three loads and releases don't depend on each other.
    /// </summary>
    private readonly ChampionshipDiapoLoader _diapoBackgroundLoader = new();
    private readonly ChampionshipDiapoLoader _diapoBlazonLoader = new();
    private readonly ChampionshipDiapoLoader _diapoCarsLoader = new();

    /// <summary>
    /// The values index _leaguePointsColors, so renumbering them would give the stored colours to
    /// the wrong signs. Count is the length of that array.
    /// </summary>
    public enum Sign
    {
        Positive = 0,
        Negative = 1,
        Zero = 2,
        Count = 3,
    }

    /// <summary>The player's rank and the league points for it.</summary>
    [Storable]
    public sealed class PlayerInfos
    {
        [Authored]
        internal SceneObject? _leaguePointsGroup;

        [Authored]
        internal Label? _leaguePointsText;

        /// <summary>Indexed by <see cref="Sign"/>.</summary>
        [Authored]
        internal Color[] _leaguePointsColors = [.. Enumerable.Repeat(Color.White, (int)Sign.Count)];

        [Authored]
        internal SceneObject? _playerRankGroup;

        [Authored]
        internal Label? _playerRankText;

        [Authored]
        internal RankDeltaSwitcher? _rankDeltaSwitcher;

        public SceneObject? LeaguePointsGroup => _leaguePointsGroup;
        public Label? LeaguePointsText => _leaguePointsText;
        public SceneObject? PlayerRankGroup => _playerRankGroup;
        public Label? PlayerRankText => _playerRankText;

        /// <summary>
        /// Hides both groups and clears their texts. The tile calls it before it requests a
        /// leaderboard, so that an old result doesn't stay visible while the answer is awaited.
        /// </summary>
        public void Reset()
        {
            _leaguePointsGroup?.SetActive(false);
            _playerRankGroup?.SetActive(false);
            if (_leaguePointsText is { } points)
                points.Text = "";
            if (_playerRankText is { } rank)
                rank.Text = "";
            _rankDeltaSwitcher?.DisableAll();
        }

        /// <param name="deltaRank">Positive if the player's rank has improved.</param>
        public void SetupInfos(RankFieldLeagueCompetition? playerRankField, int rank, bool showDeltaRank, int deltaRank)
        {
            // Comes before the early returns, so that a missing field or rank leaves nothing from
            // the previous call.
            Reset();
            if (playerRankField is null)
                return;
            // The formatted value is tested, not the raw one, so a change that formats to 0 is
            // hidden.
            float change = FormatHelper.FormatLeaguePoints(playerRankField.DeltaPoints);
            if (change != 0f)
            {
                if (_leaguePointsText is { } text)
                {
                    // A negative number brings its own sign, so just the plus is added. 12 becomes
                    // "+12" and -5 stays "-5", followed by a small space and the icon.
                    text.Text =
                        $"{(change > 0f ? "+" : "")}{change}{FormatHelper.GetFormattedSeparator(FormatHelper.ConsumablesSeparator.MinSpace)}{FormatHelper.GetConsumableIcon(Consumable.CupPoint)}";
                    text.Color = _leaguePointsColors[(int)(change > 0f ? Sign.Positive : Sign.Negative)];
                }
                _leaguePointsGroup?.SetActive(true);
            }
            // Ranks start at 1. With a lower value the points above may be shown, but no rank.
            if (rank < 1)
                return;
            if (_playerRankText is { } place)
                place.Text = LocalizationTools.FormatOrdinal(rank);
            _playerRankGroup?.SetActive(true);
            if (_rankDeltaSwitcher is not { } delta)
                return;
            // The delta is set just when it will be shown; otherwise the switcher is hidden as
            // Reset left it.
            if (showDeltaRank)
                delta.SetRank(deltaRank, newPlayer: false);
            delta.SceneObject.SetActive(showDeltaRank);
        }
    }

    /// <summary>
    /// Releases the sprites but doesn't hide the icons' objects; LoadSprites does that before it
    /// shows a new one.
    /// </summary>
    public void UnloadSprites()
    {
        UnloadDiapo(_diapoBackgroundLoader);
        UnloadDiapo(_diapoBlazonLoader);
        UnloadDiapo(_diapoCarsLoader);
        foreach (Image? icon in _competitionIcons)
            if (icon != null)
                icon.Sprite = null;
    }

    public void UnloadDiapo(ChampionshipDiapoLoader? diapoLoader) => diapoLoader?.UnloadDiapoSprite();

    private void LoadSprites(EventRanked? leagueEvent, TimeState state)
    {
        // Releases the previous event's sprites before new loads begin. It also runs for a null
        // event, which then leaves the tile without sprites.
        UnloadSprites();
        if (leagueEvent is null)
            return;
        if (_diapoNamesDataAsset is { } names)
        {
            if (_imageDiapoBackground != null)
            {
                _diapoBackgroundLoader.BeginLoadDiapoSprite(
                    _imageDiapoBackground,
                    names.GetBackgroundSpriteName(leagueEvent.DiapoBackground)
                );
            }
            if (_imageDiapoBlazon != null)
                _diapoBlazonLoader.BeginLoadDiapoSprite(_imageDiapoBlazon, names.GetBlazonSpriteName(leagueEvent.DiapoBlazon));
            if (_imageDiapoCars != null)
                _diapoCarsLoader.BeginLoadDiapoSprite(_imageDiapoCars, names.GetCarSpriteName(leagueEvent.DiapoCars));
        }
        // The array can be changed in the authored data. A different length would no longer match
        // TimeState, and a shorter one could make the index below fail.
        if (_competitionIcons.Length != (int)TimeState.Count)
            return;
        foreach (Image? icon in _competitionIcons)
            if (icon != null)
                icon.SceneObject.SetActive(false);
        DaridIconParameters.ChampSoloInfos? infos = FindIcon(leagueEvent);
        // An active competition gets the normal sprite, and the states before and after it share
        // the locked one.
        Sprite? sprite = state == TimeState.Active ? infos?.SpriteNormal : infos?.SpriteLocked;
        // The icons have all been hidden above, so returning here shows none rather than an
        // outdated one.
        if (_competitionIcons[(int)state] is not { } shown || shown == null || sprite == null)
            return;
        shown.Sprite = sprite;
        shown.SceneObject.SetActive(true);
    }

    /// <summary>Returns the icon of the event, or the icon of its cars' class.</summary>
    private static DaridIconParameters.ChampSoloInfos? FindIcon(EventRanked leagueEvent)
    {
        if (UIMapHelper.TryGetInstance?.DaridIconParameters is not { } icons)
            return null;
        if (icons.GetChampSoloInfos(leagueEvent) is { } own)
            return own;
        // Without an icon of its own, the event is represented by the subclass of its first
        // vehicle; further vehicles aren't considered.
        if (leagueEvent.VehicleDescriptions is not [var first, ..])
            return null;
        Description? car = DatabaseManager.TryGetInstance?.GetCatalog<Catalog>()?.FindDescription(first);
        return car is null ? null : icons.GetChampSoloInfos(car.GameplayDescription.SubClass);
    }
}
