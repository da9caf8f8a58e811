using Zorvik.Kivo.Race;
using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>Everybody's place and time in the race that has just been driven.</summary>
public sealed class KivoUISingleModeLeaderboard : Component
{
    [Authored] internal KivoUISingleModeLeaderboardItem _leaderboardItemTemplate = null!;
    [Authored] internal Transform _itemsParentTransform = null!;
    [Authored] internal LocalizedRichText _didNotFinish = null!;

    /// <summary>Shows the rows one after the other.</summary>
    [Authored(Optional = true)] internal ChildObjectsEnabler? _appearance;

    /// <summary>Leads from the winner to the player where not all rows fit.</summary>
    [Authored(Optional = true)] internal ScrollRectTranslator? _way;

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
        ShowRows(rows.Count);
    }

    /// <summary>How far the list goes to have the player in its middle, with a whole row at its top.</summary>
    private float FindWay(ScrollView list, int count)
    {
        float row = _items[0].Transform.LocalPosition.Y - _items[1].Transform.LocalPosition.Y, shown = list.Viewport.Size.Y;
        int first = Math.Clamp(PlayerIndex - (int)(shown / row) / 2, 0, count - 1);
        return MathF.Min(first * row, list.Content!.Size.Y - shown);
    }

    private void ShowRows(int count)
    {
        if (count == 0) return;
        UiLayout.RebuildNow((UiRect)_itemsParentTransform);
        if (_way is { _scrollRect: { } list } && _way != null && list.Content!.Size.Y > list.Viewport.Size.Y)
        {
            list.VerticalNormalizedPosition = 1f;
            if (PlayerIndex >= 0) _way!.TranslateBy(FindWay(list, count));
        }
        else if (_appearance != null)
        {
            _appearance!._selectedObjects = [.. _items.Take(count).Select(static item => item.SceneObject)];
            _appearance.StartEnablingChildren();
        }
    }
}
