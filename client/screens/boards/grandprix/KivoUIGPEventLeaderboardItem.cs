/*
 * Fills a grand prix row with a result for each part and derives its reward quality from the
 * event's description. InitWithInfos lets the base class set up the common content, then looks up
 * each authored UILeaderboardGPEventResult in the rank field by its SerieId and hands it the match
 * with the row's text colour. A part without a match is logged and skipped, so the remaining parts
 * are still filled.
 */
using SeasonalContent;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>A player's row on the leaderboard of a grand prix, with the result of each part of the grand prix.</summary>
public sealed class KivoUIGPEventLeaderboardItem : IKivoUIGPLeaderboardItem
{
    [Authored]
    internal List<UILeaderboardGPEventResult?> _results = [];

    protected override RewardQuality ComputeRewardQuality(int eventUID, int tier)
    {
        // Content is also null when there is no event manager, because the null-conditional call
        // skips the lookup. That case and content of another type both end in NONE.
        ISeasonalContentDescription? content = GPEventManager.TryGetInstance?.SeasonalContentCatalog.FindSeasonalContent(eventUID);
        if (content is GPEventDescription grandPrix)
            return grandPrix.GetRewardQualityByTier(tier);
        if (content is null)
            Logger.Log(GetType().Name, "contentDescription is null Quality = NONE");
        else
            Logger.LogWarning(GetType().Name, $"Seasonal Content {eventUID} not found");
        return RewardQuality.NONE;
    }

    protected override void InitWithInfos(
        int eventUID,
        IKivoRankFieldGP? rankField,
        int rank,
        int itemIndex,
        Color textColor,
        int tierForced
    )
    {
        base.InitWithInfos(eventUID, rankField, rank, itemIndex, textColor, tierForced);
        // The test fails for null and for other kinds of rank field alike. By then the base class
        // has done its share, and only the results are left out.
        if (rankField is not KivoRankFieldGPEvent row)
        {
            Logger.Log(GetType().Name, "RankFiled is null, abort initialisation");
            return;
        }
        foreach (UILeaderboardGPEventResult? shown in _results)
        {
            // An entry whose _serieId still has its default of -1 is caught here and never looked
            // up.
            if (shown is null || shown.SerieId < 0)
                Logger.LogWarning(GetType().Name, "Incorect data during init of event leaderboard items...");
            else if (row.FindResult(shown.SerieId) is { } result)
                shown.Initialize(result, textColor);
            else
                Logger.LogError(GetType().Name, $"No  result found for serie {shown.SerieId}");
        }
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _results = [];
    }
}

/// <summary>The result of one part of a grand prix, as text.</summary>
[Storable]
public sealed class UILeaderboardGPEventResult : UIGPEventResult
{
    [Authored]
    internal int _serieId = -1;

    /// <summary>Contains "%%points%%".</summary>
    [Authored]
    internal LocalizedRichText? _points;

    public int SerieId => _serieId;

    public void Initialize(LeaderboardGPEventResult gpEventScore, Color textColor)
    {
        base.Initialize(gpEventScore, textColor);
        if (_points == null)
            return;
        int points = gpEventScore.GetPoints();
        // Switched in both directions because a reused row may get another player: 0 points hide
        // the label, 1 or more bring it back.
        _points.SceneObject.SetActive(points >= 1);
        if (points < 1)
            return;
        _points.AddReplacementNumber("%%points%%", points);
        if (_points.Label is { } label)
            label.Color = textColor;
    }
}
