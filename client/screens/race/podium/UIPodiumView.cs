/*
 * Stages the podium of a competition with scenery, background and the winners' cars. DisplayRacers
 * resets the wait, marks the places to fill as pending and has their PodiumRacers load the cars.
 * OnActorLoaded ticks them off, and when none is left, or ShowRacersOnTimeout comes first,
 * RaiseLoaded invokes _onRacersLoaded. RefreshSet loads scenery and background through bundle
 * containers, which the view holds and deletes.
 */
using System.Collections;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Graphics;

namespace Zorvik.UI;

/// <summary>Shows the winners of a competition with their cars on a podium.</summary>
public sealed class UIPodiumView : Component
{
    [Authored]
    internal UIPodiumDatabase _podiumDatabase = null!;

    /// <summary>Parent of the scenery. If it's null, the view itself is the parent.</summary>
    [Authored]
    internal Transform? _podiumSetParent;

    [Authored]
    internal Image? _backgroundImage;

    /// <summary>Starts with the winner.</summary>
    [Authored]
    internal List<PodiumRacer> _podiumRacers = [];

    [Authored]
    internal ZorvikCamera? _viewCamera;

    /// <summary>Maximum seconds to wait for the cars.</summary>
    [Authored]
    internal float _racersLoadTimeout = 10f;

    /// <summary>Invoked once per competition when the cars are loaded or the timeout has passed.</summary>
    [Authored]
    internal EngineEvent _onRacersLoaded = new();

    private readonly List<PodiumRacer> _pendingRacers = [];
    private BundledRessourceContainer<SceneObject>? _setContainer;
    private BundledRessourceContainer<Texture>? _backgroundContainer;
    private SceneObject? _podiumSet;
    private bool _racersLoaded;
    private RoutineEx? _timeoutRoutine;

    public void DisplayRacers(Event? endingCompetition, List<EventWinner> winners, PostEffectImage? targetRawImage)
    {
        RefreshSet(endingCompetition);
        // Drops the handlers and the timeout of an earlier call, which could otherwise report this
        // competition as loaded.
        StopWaiting();
        _racersLoaded = false;
        int places = Math.Min(_podiumRacers.Count, winners.Count);
        for (int i = 0; i < _podiumRacers.Count; i++)
        {
            // With three podium places and two winners, places is 2 and the third racer is hidden.
            // A winner without a vehicle profile hides its place too, since PodiumRacer needs one
            // to load a car.
            bool isTaken = i < places && winners[i].VehicleProfile is not null;
            _podiumRacers[i].SceneObject.SetActive(isTaken);
            if (isTaken)
                _pendingRacers.Add(_podiumRacers[i]);
        }
        // All racers are pending before the first car is loaded. Otherwise, the podium would seem complete too early.
        for (int i = 0; i < places; i++)
        {
            PodiumRacer racer = _podiumRacers[i];
            if (!_pendingRacers.Contains(racer))
                continue;
            racer.ActorLoadedEvent += OnActorLoaded;
            racer.Display(winners[i]);
            // A car kept from an earlier call may raise no event, so its state is checked too. If
            // both report it, Remove fails the second time and the car isn't counted twice.
            if (racer.IsLoaded)
                OnActorLoaded(racer);
        }
        if (targetRawImage != null && _viewCamera != null)
            targetRawImage.SetRenderingCamera(_viewCamera);
        if (places == 0)
            RaiseLoaded();
        // Also started when the cars are there already; _racersLoaded then makes the later
        // RaiseLoaded do nothing.
        _timeoutRoutine = RoutineManager.Start(ShowRacersOnTimeout());
    }

    /// <summary>Loads the scenery for a competition. The current scenery stays until the new one is loaded.</summary>
    public void RefreshSet(Event? endingCompetition)
    {
        if (endingCompetition is null || _podiumDatabase == null)
            return;
        UIPodiumDatabaseEntry entry = _podiumDatabase.FindBestPodiumEntry(endingCompetition);
        ReleaseBundledContainers();
        // An empty path loads nothing and so leaves the present scenery in place.
        if (entry.SetBundlePath.Length > 0)
        {
            _setContainer = new BundledRessourceContainer<SceneObject>(entry.SetBundlePath, OnSetLoaded);
            _setContainer.LoadRessource();
        }
        if (_backgroundImage == null || entry.BackgroundBundlePath.Length == 0)
            return;
        _backgroundContainer = new BundledRessourceContainer<Texture>(entry.BackgroundBundlePath, OnBackgroundLoaded);
        _backgroundContainer.LoadRessource();
    }

    protected override void OnDestroy()
    {
        ReleaseBundledContainers();
        DestroySet();
        DestroyBackground();
        StopWaiting();
    }

    private void StopWaiting()
    {
        foreach (PodiumRacer racer in _pendingRacers)
            racer.ActorLoadedEvent -= OnActorLoaded;
        _pendingRacers.Clear();
        RoutineManager.Stop(_timeoutRoutine);
        _timeoutRoutine = null;
    }

    private void OnActorLoaded(PodiumRacer racer)
    {
        if (!_pendingRacers.Remove(racer))
            return;
        racer.ActorLoadedEvent -= OnActorLoaded;
        if (_pendingRacers.Count == 0)
            RaiseLoaded();
    }

    private IEnumerator ShowRacersOnTimeout()
    {
        yield return _racersLoadTimeout;
        RaiseLoaded();
    }

    private void RaiseLoaded()
    {
        // After a timeout, late cars can still empty the pending list; the flag keeps the event
        // from being invoked again.
        if (_racersLoaded)
            return;
        _racersLoaded = true;
        _onRacersLoaded.Invoke();
    }

    private void OnSetLoaded(SceneObject template)
    {
        DestroySet();
        _podiumSet = Clone(template, _podiumSetParent.Alive ?? Transform);
    }

    private void OnBackgroundLoaded(Texture texture)
    {
        DestroyBackground();
        // The sprite is created here, so this class has to destroy it: DestroyBackground does that
        // and leaves the texture to the container. The image was set when the load began, as
        // RefreshSet makes no background container without it.
        _backgroundImage!.Sprite = new Sprite(texture, new Rect(0f, 0f, texture.Width, texture.Height), new Vector2(0.5f, 0.5f));
    }

    private void ReleaseBundledContainers()
    {
        _setContainer?.Delete();
        _backgroundContainer?.Delete();
        _setContainer = null;
        _backgroundContainer = null;
    }

    private void DestroySet()
    {
        if (_podiumSet != null)
            Destroy(_podiumSet);
        _podiumSet = null;
    }

    private void DestroyBackground()
    {
        if (_backgroundImage == null || _backgroundImage.Sprite is not { } sprite)
            return;
        // Detached first, so that the image doesn't refer to a destroyed sprite.
        _backgroundImage.Sprite = null;
        Destroy(sprite);
    }
}
