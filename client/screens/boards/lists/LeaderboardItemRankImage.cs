/*
 * Gives an image the sprite and colour authored for a rank, and the look it had at the start if
 * the rank has no entry. OnWake records that look, and SetupImage relies on it from then on.
 */
namespace Zorvik.Kivo.Leaderboards;

/// <summary>A badge behind certain ranks, for example the first three.</summary>
public sealed class LeaderboardItemRankImage : Component
{
    [Authored]
    internal Image _rankImage = null!;

    [Authored]
    internal RankImageParams[] _rankParams = [];

    private Sprite? _originalSprite;
    private Color _originalColor;

    /// <summary>The appearance of one rank.</summary>
    [Storable]
    public sealed class RankImageParams
    {
        [Authored]
        internal int _rank;

        /// <summary>Null keeps the current sprite.</summary>
        [Authored]
        internal Sprite? _rankSprite;

        [Authored]
        internal Color _rankColor = Color.White;

        public int Rank => _rank;
        public Sprite? RankSprite => _rankSprite;
        public Color RankColor => _rankColor;
    }

    public void SetupImage(int rank)
    {
        // The first entry with this rank wins, so a later duplicate has no effect. With entries
        // for 1 to 3, rank 4 finds null and gets the original colour and sprite.
        RankImageParams? found = Array.Find(_rankParams, each => each.Rank == rank);
        _rankImage.Color = found?.RankColor ?? _originalColor;
        if (found is null)
            _rankImage.Sprite = _originalSprite;
        else if (found.RankSprite != null)
            _rankImage.Sprite = found.RankSprite;
    }

    protected override void OnWake()
    {
        // Must happen before SetupImage first changes the image, or the badge of some rank would
        // be recorded as the original.
        _originalSprite = _rankImage.Sprite;
        _originalColor = _rankImage.Color;
    }
}
