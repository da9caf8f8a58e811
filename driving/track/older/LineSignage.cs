using System.Collections;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>
/// Determines the positions of road signs on an older track, for both driving directions. Only the first and the last block can be roundabouts.
/// </summary>
public sealed class LineSignage(Track track, RoadSignage settings)
{
    /// <param name="index">The index of the turn on its line.</param>
    public delegate void TurnDelegate(RacingLineTurn turn, int index, RacingLineItem signItem, bool rightLocation, bool roundAbout);
    public delegate void StripeDelegate(RacingLineItem firstItem, RacingLineItem lastItem, bool rightLocation);
    public delegate void StraightDelegate(RacingLineItem signItem, bool rightLocation, bool start);

    /// <summary>Waits until the track has its racing lines, then determines the positions of signs.</summary>
    public IEnumerator SignageRoutine(TurnDelegate turnDelegate, StripeDelegate stripeDelegate, StraightDelegate straightDelegate)
    {
        if (track.GetComponent<RacingLineComponent>() is not { } lines)
        {
            Logger.LogError(nameof(LineSignage), "Missing racine line component");
            yield break;
        }
        yield return lines.InitializeOrComputeRacingLineRoutine();
        if (!IsValid(lines.RacingLine))
        {
            Logger.LogError(nameof(LineSignage), "You must rebuild racine line");
            yield break;
        }
        Signage(lines.RacingLine!, turnDelegate, stripeDelegate, straightDelegate);
        if (IsValid(lines.ReversedRacingLine))
            Signage(lines.ReversedRacingLine!, turnDelegate, stripeDelegate, straightDelegate);
    }

    /// <summary>Returns all items from the first one to the last one, including both.</summary>
    public static IEnumerable<RacingLineItem> Walk(RacingLineItem firstItem, RacingLineItem lastItem)
    {
        for (RacingLineItem? item = firstItem; item is not null; item = item.MainOrSelf == lastItem.MainOrSelf ? null : item.NextItem)
            yield return item;
    }

    /// <summary>Returns the distance along the line in metres.</summary>
    public static float ComputeLength(RacingLineItem firstItem, RacingLineItem lastItem) =>
        Walk(firstItem, lastItem).Skip(1).Sum(static item => item.PositionOffsetFromPreviousItemMagnitude);

    public static RacingLineItem Move(RacingLineItem item, float length)
    {
        item.GetPosition(length, RacingLineItem.NotGiven, 0f, out RacingLineWalk walk);
        return walk.Item!;
    }

    /// <summary>Returns whether a racing line is still valid. Lines have to be recomputed after the track's blocks have changed.</summary>
    private bool IsValid(RacingLine? line) =>
        line is { IsValid: true } && (!TrackTools.EditorMode || line.Items.Max(static item => item.BlockIndex) + 1 == track.Blocks.Count);

    private void Signage(RacingLine line, TurnDelegate turnDelegate, StripeDelegate stripeDelegate, StraightDelegate straightDelegate)
    {
        List<RacingLineTurn> bends = FindTurns(line, settings.StripeMinLength, settings.StripeMinAngle, settings.StripeMaxCurvatureRadius);
        foreach (RacingLineTurn bend in bends)
            Stripe(bend, stripeDelegate);
        List<RacingLineTurn> turns = FindTurns(line, settings.TurnMinLength, settings.TurnMinAngle, settings.TurnMaxCurvatureRadius);
        for (int i = 0; i < turns.Count; i++)
            AnnounceTurn(turns, i, turnDelegate);
        AnnounceStraights(line.FirstItem!, turns, straightDelegate);
    }

    private static List<RacingLineTurn> FindTurns(RacingLine line, float minLength, float minAngle, float maxCurvatureRadius)
    {
        List<RacingLineTurn>? turns = null;
        List<RacingLineItem>? items = null;
        line.TryGetTurns(minLength, minAngle, maxCurvatureRadius, ref turns, ref items);
        return turns ?? [];
    }

    /// <summary>Reports the row of signs along a left turn. Right turns get their signs from the line in the opposite direction.</summary>
    private void Stripe(RacingLineTurn turn, StripeDelegate stripeDelegate)
    {
        RacingLineItem first = turn.FirstItem!;
        RacingLineItem last = turn.LastItem!;
        if (
            turn.AngleInDeg > 0f
            || ComputeLength(first, last) <= MathF.Max(settings.StripeBeginDistance, settings.StripeMinLength) + settings.StripeEndDistance
        )
            return;
        stripeDelegate(Move(first, settings.StripeBeginDistance), Move(last, -settings.StripeEndDistance), RightLocation(first));
    }

    /// <summary>
    /// Reports a turn or a roundabout. Turns that follow each other closely are reported as one turn, with an angle of ±float.MaxValue.
    /// </summary>
    private void AnnounceTurn(List<RacingLineTurn> turns, int index, TurnDelegate turnDelegate)
    {
        RacingLineTurn turn = turns[index];
        bool isFirstBlock = turn.FirstItem!.BlockIndex == 0;
        bool roundAbout = IsRoundAbout(turn.FirstItem);
        bool rightLocation = RightLocation(turn.FirstItem) && !(roundAbout && isFirstBlock);
        if (roundAbout && isFirstBlock)
            turn = TrimRoundAbout(turn);
        while (!roundAbout && settings.EnableSuccessionTurns && IsFollowedClosely(turn, turns, index))
        {
            RacingLineTurn next = turns[index + 1];
            turns.RemoveAt(index + 1);
            roundAbout = IsRoundAbout(next.FirstItem!);
            turn = roundAbout
                ? TrimRoundAbout(next)
                : new RacingLineTurn(
                    turn.FirstItem,
                    next.LastItem,
                    turn.Distance,
                    turn.Length,
                    turn.AngleInDeg > 0f ? float.MaxValue : -float.MaxValue,
                    turn.ApexItem,
                    items: null
                );
        }
        turns[index] = turn;
        turnDelegate(turn, index, Move(turn.FirstItem!, -settings.SignDistanceBeforeTurn), rightLocation, roundAbout);
    }

    private bool IsFollowedClosely(RacingLineTurn turn, List<RacingLineTurn> turns, int index) =>
        index + 1 < turns.Count && ComputeLength(turn.LastItem!, turns[index + 1].FirstItem!) < settings.SignDistanceBeforeTurn;

    /// <summary>Reports each long straight before a turn, unless it passes through a village.</summary>
    private void AnnounceStraights(RacingLineItem previous, List<RacingLineTurn> turns, StraightDelegate straightDelegate)
    {
        foreach (RacingLineTurn turn in turns)
        {
            if (ComputeLength(previous, turn.FirstItem!) > settings.StraigthRoadMinLength)
            {
                RacingLineItem start = Move(previous, settings.StraigthRoadSignDistance);
                RacingLineItem end = Move(turn.FirstItem!, -settings.StraigthRoadSignDistance - settings.SignDistanceBeforeTurn);
                IEnumerable<int> blockIndexes = Walk(start, end).Select(static item => item.BlockIndex).Distinct();
                bool hasVillage = blockIndexes.Any(index => FindBlock(index) is { } block && RoadSignage.IsVillage(block));
                if (!hasVillage)
                {
                    straightDelegate(start, RightLocation(start), start: true);
                    straightDelegate(end, RightLocation(end), start: false);
                }
            }
            previous = turn.LastItem!;
        }
    }

    private Block? FindBlock(int index) => track.Blocks.ElementAtOrDefault(index);

    private bool IsRoundAbout(RacingLineItem item) =>
        (item.BlockIndex == 0 || item.BlockIndex == track.Blocks.Count - 1)
        && FindBlock(item.BlockIndex) is { } block
        && RoadSignage.IsRoundAbout(block.CompiledModel);

    /// <summary>Returns whether a sign is on the right side of the track. Signs for the reversed line are on the left.</summary>
    private static bool RightLocation(RacingLineItem item) => !item.IsReversed;

    /// <summary>Moves the start of a turn on a roundabout to the edge of the roundabout's block.</summary>
    private static RacingLineTurn TrimRoundAbout(RacingLineTurn turn)
    {
        RacingLineItem first = turn.FirstItem!;
        return new RacingLineTurn(
            Find(static item => item.PreviousItem) ?? Find(static item => item.NextItem) ?? first,
            turn.LastItem,
            turn.Distance,
            turn.Length,
            turn.AngleInDeg,
            turn.ApexItem,
            items: null
        );

        RacingLineItem? Find(Func<RacingLineItem, RacingLineItem?> step)
        {
            RacingLineItem? item = step(first);
            while (item is not null && item.BlockIndex == first.BlockIndex)
                item = item == first ? null : step(item);
            return item;
        }
    }
}
