using Zorvik.Kivo.Race;
using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>Everybody's place and time in the race that has just been driven.</summary>
public sealed class KivoUISingleModeLeaderboard : Component
{
    [Authored] internal KivoUISingleModeLeaderboardItem _leaderboardItemTemplate = null!;
    [Authored] internal Transform _itemsParentTransform = null!;
    [Authored] internal LocalizedRichText _didNotFinish = null!;

    private readonly List<KivoUISingleModeLeaderboardItem> _items = [];

    /// <summary>From 0; -1 before the list is filled.</summary>
    public int PlayerIndex { get; private set; } = -1;

    public void InitializeLeaderboard()
    {
        if (GameManager.TryGetInstance?.CurrentGameMode is not IKivoRaceMode race) return;
        List<KivoRankFieldRace> rows = KivoLeaderBoardRace.Build(race);
        for (int i = 0; i < rows.Count; i++)
        {
            if (i == _items.Count) _items.Add(Clone(_leaderboardItemTemplate, _itemsParentTransform));
            _items[i].SceneObject.SetActive(true);
            _items[i].Init(rows[i], i + 1, _didNotFinish.String.Text);
            if (rows[i].IsPlayer) PlayerIndex = i;
        }
        for (int i = rows.Count; i < _items.Count; i++) _items[i].SceneObject.SetActive(false);
        ShowPlayer(rows.Count);
    }

    /// <summary>A large field doesn't fit on the screen.</summary>
    private void ShowPlayer(int count)
    {
        if (PlayerIndex < 0 || count < 2 || GetComponentInChildren<ScrollView>() is not { Content: { } content } list) return;
        UiLayout.RebuildNow(content);
        list.VerticalNormalizedPosition = 1f - PlayerIndex / (count - 1f);
    }
}
