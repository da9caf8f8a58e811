/*
 * Manages the rows of a race list: each row is cloned from a hidden template, numbered and kept in
 * a list. Callers clear the list with Initialize and then add rows in the order in which they
 * should be numbered. A row is added either as not raced yet or with a cup for a given reward
 * quality.
 */
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Race;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The dates of a grand prix and a row for each of its races.</summary>
public sealed class MainMenuUIRaceData : Component
{
    [Authored]
    internal Label _grandPrixDatesText = null!;

    [Authored]
    internal Transform? _segmentListGridRoot;

    [Authored]
    internal MainMenuUIRaceSegmentItem? _grandPrixSegmentTemplate;

    private readonly List<MainMenuUIRaceSegmentItem> _grandPrixSegments = [];

    public IReadOnlyList<MainMenuUIRaceSegmentItem> Segments => _grandPrixSegments;

    public void Initialize() => ClearSegmentList();

    public void ClearSegmentList()
    {
        if (_grandPrixSegmentTemplate != null)
            _grandPrixSegmentTemplate.Hide();
        foreach (MainMenuUIRaceSegmentItem segment in _grandPrixSegments)
            segment.Destroy();
        _grandPrixSegments.Clear();
    }

    public void SetGrandPrixDatesText(string startDate, string endDate, int year, int daysLeft) =>
        _grandPrixDatesText.Text = $"{startDate} - {endDate} {year}<color=\"red\">({daysLeft} DAYS LEFT)</color>";

    public void AddSegmentItemNotRacedYet(SegmentType segmentType)
    {
        if (CreateRaceSegmentItem(segmentType) is not { } segment)
            return;
        // Sets both groups explicitly, so the row doesn't depend on which of them is visible in
        // the template.
        segment.HideCupAndText();
        segment.ShowNoRacedYetText();
    }

    public void AddSegmentItem(SegmentType segmentType, RewardQuality quality)
    {
        if (CreateRaceSegmentItem(segmentType) is not { } segment)
            return;
        segment.SetRaceResults(0, 0f);
        segment.ShowCupAndText(quality);
        segment.HideNoRacedYetText();
    }

    private MainMenuUIRaceSegmentItem? CreateRaceSegmentItem(SegmentType segmentType)
    {
        // Without the references no row is created, and the callers stop when they get null.
        if (_segmentListGridRoot == null || _grandPrixSegmentTemplate == null)
        {
            Log.Warning("[MainmenuUIRaceData] Try to add segment item but missing instpector reference link, Abort");
            return null;
        }
        MainMenuUIRaceSegmentItem segment = Clone(_grandPrixSegmentTemplate, _segmentListGridRoot);
        _grandPrixSegments.Add(segment);
        // The row is already in the list, so the count is its number: the first row after a clear
        // gets 1.
        segment.SetRaceIndexAndSegment(_grandPrixSegments.Count, $"{segmentType}");
        segment.Show();
        return segment;
    }
}
