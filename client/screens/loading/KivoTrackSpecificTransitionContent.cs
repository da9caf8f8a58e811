using RaceData;
using Transitions;
using Zorvik.AsyncResources;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Kivo.Transition.UI;

/// <summary>Shows the track of the race that is being loaded, or the default pictures if the race is unknown.</summary>
public abstract class KivoTrackSpecificTransitionContent : TransitionContent
{
    private const int NoTrack = -1;

    [Authored]
    internal MainMenuUITrackData _trackData = null!;

    /// <summary>Performance index of the player's car. Updated if the player changes the car's parts.</summary>
    [Authored]
    internal Label? _carIndex;

    private Sprite? _trackBackground;

    public int TrackUID { get; private set; } = NoTrack;
    public KivoTrack? Track { get; private set; }
    public KivoRace? Race { get; private set; }
    public SegmentType Segment { get; private set; } = SegmentType.NoSegment;
    public ResourceData? TrackBackgroundResourceData { get; set; }

    /// <summary>The data with which the race mode was started.</summary>
    protected RaceModeData? RaceData { get; private set; }

    public override void Initialize()
    {
        FindTrackAndRace();
        if (Track is not null && Race is not null)
        {
            InitializeBackground(Race, Track);
            _trackData.Show();
            _trackData.Initialize(Track);
            if (RnDHelpers.GetRnDProfile() is not { } research)
                return;
            research.DeckChangedEvent += ShowCar;
            ShowCar(research.Deck);
        }
        else
        {
            _trackData.Hide();
            base.Initialize();
        }
    }

    /// <summary>Computes the car's performance in this race.</summary>
    protected virtual RuntimePerformanceStats ComputeCar(IRnDProfile research) => RnDHelpers.ComputeCarStats(research);

    protected override void OnDestroy()
    {
        if (RnDHelpers.GetRnDProfile() is { } research)
            research.DeckChangedEvent -= ShowCar;
        TrackBackgroundResourceData?.Delete();
        TrackBackgroundResourceData = null;
        _trackBackground = null;
        Track = null;
        Race = null;
        RaceData = null;
        base.OnDestroy();
    }

    private void ShowCar(List<PerformanceSlot> deck)
    {
        if (_carIndex != null && RnDHelpers.GetRnDProfile() is { } research)
            _carIndex.Text = $"{ComputeCar(research).VehiclePI}";
    }

    /// <summary>Finds the race and its track. Uses the lowest race on the stack of game modes.</summary>
    private void FindTrackAndRace()
    {
        RaceData = GameManager.Instance.StackedGameModes.Select(static entry => entry.RuntimeData).OfType<RaceModeData>().LastOrDefault();
        if (RaceData?.Race is not KivoRace race)
            return;
        Race = race;
        Segment = RaceData.SegmentType;
        TrackUID = race.TrackUID;
        Track = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()?.FindTrack(TrackUID);
    }

    private void InitializeBackground(KivoRace race, KivoTrack track)
    {
        if (_trackBackground != null)
            return;
        // Hide the background until the picture of this track is loaded.
        if (_background != null)
            _background.SceneObject.SetActive(false);
        TrackBackgroundResourceData = new ResourceData();
        ResourcePath picture = track.GetTrackPreviewPath(race.Weather);
        RoutineManager.Start(TrackBackgroundResourceData.LoadAssetRoutine<Sprite>(picture, ShowBackground, null));
    }

    private void ShowBackground(Sprite? picture, object? data)
    {
        _trackBackground = picture;
        if (picture == null || _background == null)
            return;
        _background.SceneObject.SetActive(true);
        _background.Sprite = picture;
    }
}
