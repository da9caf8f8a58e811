using Zorvik.Kivo.Event;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>The player's points in a grand prix, and the most that he has had there.</summary>
public sealed class GPEventRewardFrieze : FriezeWidget
{
    public const int BEST_SCORE_INDEX_CURSOR = 0, ACTUAL_SCORE_INDEX_CURSOR = 1;

    public void Init(GPEventDescription? eventDescription, GPEventProfile? eventProfile)
    {
        if (eventDescription is null) Logger.Log(nameof(GPEventRewardFrieze), "Event description is null (normal behaviour in some cases)");
        InitValue(eventProfile?.BestPoints ?? 0, BEST_SCORE_INDEX_CURSOR);
        InitValue(Math.Max(eventProfile?.Points ?? 0, 0), ACTUAL_SCORE_INDEX_CURSOR);
    }
}
