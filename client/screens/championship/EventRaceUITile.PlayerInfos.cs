/*
 * Shows a player's rank, change of rank and result, where each part may be missing from the tile.
 * SetupInfos first calls Reset to blank everything, then fills and shows what it has data for. It
 * uses GetRacePointsText and SetTextColor for the result, and both can also be called on their
 * own.
 */
using Zorvik.Kivo.Leaderboards;
using Zorvik.Localization;

namespace Zorvik.UI;

public partial class EventRaceUITile
{
    /// <summary>
    /// The values are indexes into _racePointsColors, so their order must match that of the
    /// authored colours.
    /// </summary>
    public enum Sign
    {
        Positive = 0,
        Negative = 1,
        Zero = 2,
    }

    /// <summary>Shows the player's rank and result in a race.</summary>
    [Storable]
    public sealed class PlayerInfos
    {
        /// <summary>
        /// One colour for each Sign. With fewer entries in the array, SetTextColor can fail with an
        /// index out of range.
        /// </summary>
        private const int MaxIcons = 3;

        [Authored]
        internal SceneObject? _racePointsGroup;

        /// <summary>Whether the result is a time instead of points.</summary>
        [Authored]
        internal bool _pointsAsTime;

        [Authored]
        internal Label? _racePointsText;

        [Authored]
        internal Color[] _racePointsColors = [.. Enumerable.Repeat(Color.White, MaxIcons)];

        [Authored]
        internal SceneObject? _playerRankGroup;

        [Authored]
        internal Label? _playerRankText;

        [Authored]
        internal RankDeltaSwitcher? _rankDeltaSwitcher;

        public SceneObject? RacePointsGroup => _racePointsGroup;
        public Label? RacePointsText => _racePointsText;
        public SceneObject? PlayerRankGroup => _playerRankGroup;
        public Label? PlayerRankText => _playerRankText;

        public void Reset()
        {
            _racePointsGroup?.SetActive(false);
            _playerRankGroup?.SetActive(false);
            if (_racePointsText is { } points)
                points.Text = "";
            if (_playerRankText is { } rank)
                rank.Text = "";
            _rankDeltaSwitcher?.DisableAll();
        }

        /// <param name="deltaRank">Positive if the player has moved up.</param>
        public void SetupInfos(int rank, float deltaPoints, bool showDeltaRank, int deltaRank)
        {
            Reset();
            // Ranks start at 1; for 0 or less, everything stays blank after Reset.
            if (rank < 1)
                return;
            if (_playerRankText is { } text)
                text.Text = LocalizationTools.FormatOrdinal(rank);
            _playerRankGroup?.SetActive(true);
            if (_rankDeltaSwitcher is { } delta)
            {
                delta.SetRank(deltaRank, newPlayer: false);
                delta.SceneObject.SetActive(showDeltaRank);
            }
            // Without this text the points group stays hidden, though the rank is already shown.
            if (_racePointsText is not { } points)
                return;
            points.Text = GetRacePointsText(deltaPoints);
            SetTextColor(points, deltaPoints);
            _racePointsGroup?.SetActive(true);
        }

        public void SetTextColor(Label text, float points)
        {
            // -3 gives Negative and so the colour at index 1. Both 0 and NaN fail the two tests
            // and give Zero, index 2.
            Sign sign =
                points > 0f ? Sign.Positive
                : points < 0f ? Sign.Negative
                : Sign.Zero;
            text.Color = _racePointsColors[(int)sign];
        }

        /// <summary>
        /// The font size passed for a time is 0 if there is no points label.
        /// </summary>
        public string GetRacePointsText(float racePoints) =>
            _pointsAsTime
                ? RankFieldHelpers.FormatTime(racePoints, useSpacingFirst: false, _racePointsText?.FontSize ?? 0f)
                : LocalizationTools.FormatPoints(racePoints);
    }
}
