using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>
/// The player's points between those with which he goes down and those with which he climbs. Beyond either end lies a zone for who has even
/// fewer or more.
/// </summary>
public sealed class LeagueSeasonPointsProgressBar : ILeagueUIBehaviour
{
    /// <summary>Fills. The mark and both zones are its neighbours, tied to the left edge of the same box.</summary>
    [Authored] internal Image _progressBar = null!;
    [Authored] internal UiRect _demotionRectTransform = null!, _promotionRectTransform = null!, _pointsMarkTransform = null!;
    [Authored] internal Label _downPointsText = null!, _upPointsText = null!, _playerPointsText = null!;

    /// <summary>The part of the league's range that one zone stands for.</summary>
    [Authored] internal float _deltaRatio = 0.2f;

    public override void Init(QuorLeagueProfile? profile)
    {
        if (profile is null || MapElementCatalog.Current?.FindLeague(profile.LeagueLevel) is not { } league) return;
        bool isFirst = profile.LeagueLevel <= LeagueHelpers.GetMinLeagueLevel(), isLast = profile.LeagueLevel >= LeagueHelpers.GetMaxLeagueLevel();
        float points = FormatHelper.FormatLeaguePoints(profile.Points);
        // Nobody falls out of the first league or climbs out of the last.
        float down = isFirst ? 0f : FormatHelper.FormatLeaguePoints(league.DownPoints);
        float up = isLast ? MathF.Max(points, 2f * down) : FormatHelper.FormatLeaguePoints(league.UpPoints);
        _demotionRectTransform.SceneObject.SetActive(!isFirst);
        _promotionRectTransform.SceneObject.SetActive(!isLast);
        (_downPointsText.Text, _upPointsText.Text, _playerPointsText.Text) = (isFirst ? "" : $"{down}", isLast ? "" : $"{up}", $"{points}");
        Draw(up > down ? (points - down) / (up - down) : 0f, isFirst, isLast);
    }

    private void Draw(float ratio, bool isFirst, bool isLast)
    {
        _progressBar.FillAmount = Maths.Clamp01(ratio);
        if (ratio < 0f && !isFirst) PlaceMark(_demotionRectTransform, (_deltaRatio + ratio) / _deltaRatio);
        else if (ratio > 1f && !isLast) PlaceMark(_promotionRectTransform, (ratio - 1f) / _deltaRatio);
        else PlaceMark((UiRect)_progressBar.Transform.Parent!, ratio);
    }

    private void PlaceMark(UiRect target, float part) => _pointsMarkTransform.AnchoredPosition =
        _pointsMarkTransform.AnchoredPosition with { X = target.AnchoredPosition.X + Maths.Clamp01(part) * target.SizeDelta.X };
}
