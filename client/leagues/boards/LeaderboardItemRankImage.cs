/*
 * Swaps the sprite and colour of an image for those of the badge that belongs to a rank. OnWake
 * stores the image's first look, which SetupImage brings back for a rank without a badge, so
 * OnWake has to run first.
 */
namespace Zorvik.UI;

/// <summary>Gives the first places of a board badges of their own.</summary>
public sealed class LeaderboardItemRankImage : Component
{
    [Authored] internal Image _rankImage = null!;
    [Authored] internal RankImageParams[] _rankParams = [];

    private Sprite? _originalSprite;
    private Color _originalColor;

    [Storable]
    public sealed class RankImageParams
    {
        [Authored] internal int _rank;
        [Authored(Optional = true)] internal Sprite? _rankSprite;
        [Authored] internal Color _rankColor = Color.White;

        public int Rank => _rank;

        /// <summary>None to keep the picture, in another colour.</summary>
        public Sprite? RankSprite => _rankSprite;
        public Color RankColor => _rankColor;
    }

    public void SetupImage(int rank)
    {
        // If two badges have the same rank, the first one in the list is used.
        RankImageParams? badge = Array.Find(_rankParams, each => each.Rank == rank);
        if (badge is null) _rankImage.Sprite = _originalSprite;
        else if (badge.RankSprite is { } sprite) _rankImage.Sprite = sprite;
        // Without a badge, the colour goes back to the one that OnWake stored.
        _rankImage.Color = badge?.RankColor ?? _originalColor;
    }

    protected override void OnWake() => (_originalSprite, _originalColor) = (_rankImage.Sprite, _rankImage.Color);
}
