using Map;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

// Where the player stands among others.
public sealed partial class UIChampionshipMenu
{
    private const int None = -1;

    private int _playerRank = None;

    /// <summary>The camera has arrived: rows may be made.</summary>
    public bool AllowFillLeaderboard { get; set; }

    private RectTranslator? BoardSlide => null;

    public void UpdateAll()
    {
    }

    public void LoadEventBoardAsync(MapInfo champInfo)
    {
    }

    private void StartBoard()
    {
    }

    private void ShowBoard(bool isShown)
    {
    }

    private void UnselectRows()
    {
    }

    private void GiveToggleGroup()
    {
    }
}
