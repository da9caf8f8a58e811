/*
 * Fills a card of the season calendar with one grand prix: its place and picture, its opening day
 * or the player's points, and the progress through its sessions. Init reads the player's profile
 * and the current time at each call, so calling it again refreshes the card. The track's flag and
 * picture are loaded only when the card gets another grand prix. A press passes the card's index
 * to the season panel, which opens the event.
 */
using System.Globalization;
using SeasonalContent;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A grand prix of the season, with the player's points there.</summary>
public sealed class GPEventCalendarItem : BaseGridLayoutItem
{
    [Authored] internal GPEventUISeasonSubPanel _panel = null!;
    [Authored] internal AsyncSpriteLoader _picture = null!;
    [Authored] internal LocationWidget _location = null!;
    [Authored] internal Label _points = null!;

    /// <summary>When it opens, until then.</summary>
    [Authored] internal Label _openingDay = null!;
    [Authored] internal SceneObject _completedMark = null!;

    /// <summary>One for each session: driven, next, and still to come.</summary>
    [Authored] internal DynamicPointProgressBar _sessions = null!;

    /// <summary>
    /// The grand prix whose flag and picture were requested last. It serves only to avoid loading
    /// them again.
    /// </summary>
    private GPEventDescription? _grandPrix;

    public void Init(int index, GPEventDescription grandPrix)
    {
        ItemIndex = index;
        // May be null, and then the card shows no points and no driven sessions.
        GPEventProfile? profile = GPEventManager.Instance.GetCurrentGPEventProfile(grandPrix.UniqueID);
        // Takes the higher of the two values: a best of 120 and a current 90 give 120. Without a
        // profile the result is 0, shown as a dash.
        int points = Math.Max(profile?.BestPoints ?? 0, profile?.Points ?? 0);
        _points.Text = points > 0 ? GPEventHelper.GetGPPointToShow(points).ToString("N0", CultureInfo.CurrentCulture) : "–";
        _completedMark.SetActive(profile is { Completed: true });
        DateTime start = grandPrix.GetUtcDate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.Start);
        // At the exact start time the grand prix already counts as open. The opening day and the
        // points exclude each other through this flag.
        bool isAhead = SeasonalManager.GetSeasonalUTCNow() < start;
        _openingDay.Text = isAhead ? IGPEventUISeasonCalendarItem.ComputeUTCDateToLocalText(start) : "";
        _points.SceneObject.SetActive(!isAhead);
        // Comes before the check of the track, so the progress is updated even if no track is
        // found.
        ShowSessions(grandPrix, profile);
        // Leaves the remembered grand prix unchanged, so a later call that finds a track still
        // loads the pictures.
        if (grandPrix.GetFirstTrack(out _) is not { } track) return;
        // Written before the check below, so the name follows the current text even when the
        // pictures are kept.
        _location.SetLocationText(track.LocationKey?.Text ?? "");
        if (ReferenceEquals(grandPrix, _grandPrix)) return;
        _grandPrix = grandPrix;
        _location.SetFlagImageByPath(track.FlagSpritePath);
        _picture.LoadSprite(track.TrackPreviewPath.AssetPath);
    }

    /// <summary>The button is the row above, however far aside it lies.</summary>
    public override Selectable? FindSelectableOnUp() => _panel._nextButton;

    // Bound to the card.
    public void OnClick() => _panel.OpenEvent(ItemIndex);

    private void ShowSessions(GPEventDescription grandPrix, GPEventProfile? profile)
    {
        // Sessions are counted over all series of the grand prix, so the bar is one sequence.
        int driven = 0, all = 0;
        foreach (GPEventSerie serie in grandPrix.GPEventSeries)
        {
            all += serie.SessionUIDs.Count;
            // A session without a profile, or in a series without one, counts as not driven.
            foreach (int session in serie.SessionUIDs)
                if (profile?.GetSerieProfile(serie.Id)?.GetSessionProfile(session) is { HasScored: true }) driven++;
        }
        // With two series of three sessions and two of them scored, the values are 2, 3 and 6: two
        // driven, the third next. Once the grand prix is completed the middle value is 6, so no
        // session is left to come.
        _sessions.SetProgress(driven, profile is { Completed: true } ? all : driven + 1, all);
    }
}
