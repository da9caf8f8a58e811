/*
 * Adapts the creation and visibility steps of RaceARManager to duels and to the shared follower
 * markers. In a duel, the rival can get its own label template, and labels of cars other than the
 * active rival are held back. DisplayPreRaceNickNames and EndPreRaceNickNames bracket the
 * introduction before it. Tutorial events toggle the markers between the start and stop of a race
 * mode.
 */
using Vehicle;
using Zorvik.Kivo.Tutorial;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Manages the labels in single races, duels and grand prix sessions. During a duel, only the rival's name is shown.</summary>
public sealed class KivoRaceARManager : RaceARManager
{
    private const float PreRaceScale = 0.65f;

    [Authored]
    internal NicknameAR? _rivalTemplate;

    [Authored]
    internal KivoFollowerAR _kivofollowerTemplate = null!;

    private NicknameAR[] _introNames = [];

    public IKivoRaceMode? KivoRaceMode => RaceMode as IKivoRaceMode;

    private bool IsInDuelMode => RaceMode is DuelRaceMode;

    /// <summary>Shows the names of both drivers before a duel.</summary>
    public void DisplayPreRaceNickNames(Actor player, Actor rival)
    {
        InstantiateNicknames();
        // A copy of the list, so that EndPreRaceNickNames can tell whether Nicknames has been
        // refilled since.
        _introNames = [.. Nicknames];
        foreach (NicknameAR label in Nicknames)
        {
            if (!ReferenceEquals(label.VehicleActor, player) && !ReferenceEquals(label.VehicleActor, rival))
                continue;
            label.Activate();
            label.FadeIn(1f);
            label.Transform.LocalScale *= PreRaceScale;
        }
    }

    /// <summary>Removes the names that were shown before the duel, unless the countdown has already replaced them.</summary>
    public void EndPreRaceNickNames()
    {
        // Labels created since then are different objects, so the comparison fails and they
        // survive.
        if (Nicknames.SequenceEqual(_introNames))
            DestroyNicknames();
        _introNames = [];
    }

    /// <summary>Shows or hides the markers of the cars behind the player. Used by the tutorial.</summary>
    public void ToggleUIFollowers(IndicatorType indicator)
    {
        if (indicator != IndicatorType.FollowerIndicators)
            return;
        foreach (IFollowerAR follower in Followers)
            (follower as KivoFollowerAR)?.ToggleVisibility();
    }

    protected override void OnGameModeStarted(IGameMode mode)
    {
        base.OnGameModeStarted(mode);
        if (mode is IRaceMode && TutorialManager.TryGetInstance is { } tutorial)
            tutorial.DisplayIndicatorEvent += ToggleUIFollowers;
    }

    protected override void OnGameModeStopped(IGameMode mode)
    {
        base.OnGameModeStopped(mode);
        // Without this, a tutorial that outlives the race would call the handler twice in the next
        // one, and the two toggles would cancel out.
        if (mode is IRaceMode && TutorialManager.TryGetInstance is { } tutorial)
            tutorial.DisplayIndicatorEvent -= ToggleUIFollowers;
    }

    protected override NicknameAR InstantiateNicknameTemplate(Racer racer) =>
        IsInDuelMode && racer == KivoRaceMode?.RivalRacer && _rivalTemplate is { } rival
            ? Clone(rival)
            : base.InstantiateNicknameTemplate(racer);

    /// <summary>
    /// In a duel, a car's label stays hidden while there is no active rival.
    /// </summary>
    protected override bool CanBeShown(NicknameAR label) =>
        base.CanBeShown(label) && (!IsInDuelMode || ReferenceEquals(label.VehicleActor, KivoRaceMode?.ActiveRival?.Actor));

    protected override void InstantiateFollowers()
    {
        KivoFollowerAR? markers = null;
        foreach (Racer racer in RaceMode?.Racers ?? [])
        {
            if (racer.View is not { } view)
                continue;
            // Created at the first racer with a view, so a race without views gets no markers.
            if (markers is null)
            {
                markers = Clone(_kivofollowerTemplate);
                markers.Transform.SetParent(Transform, keepWorldPlace: false);
                markers.SceneObject.SetActive(true);
            }
            markers.Init(view);
            // Init sets the group to its base opacity, so the children are switched off here until
            // Activate is called.
            markers.Deactivate();
            Followers.Add(markers);
        }
    }
}
