using Zorvik.Assets.Screens;
using Zorvik.Assets.Sounds;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Cameras;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Race;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Assets.Race;

/// <summary>The intro of a race, which shows the player and a rival on the grid.</summary>
internal sealed class RaceFilm : ContentPiece
{
    public const string Library = "Race/Films";
    public const string Skip = "Race/Skip film";

    private static readonly SegmentType[] _allSegments =
    [
        SegmentType.Qualifying,
        SegmentType.RaceStart,
        SegmentType.Overtaking,
        SegmentType.PitStop,
        SegmentType.RaceFinish,
        SegmentType.NoSegment,
    ];

    public override void Build(ContentOutput content)
    {
        SceneObject breath = MakeCutSound();
        content.Resource("Race/Cut", breath);
        CustomIntroCamera_Duel film = MakeCinematic();
        AddCutSounds(film.SceneObject, breath);
        // Inactive until a race shows it.
        film.SceneObject.SetActive(false);
        content.Resource("Race/Film", film.SceneObject);
        content.Resource(Library, content.Data<IntroCameraLibrary>("Films", library => library._defaultIntroCamera = film));
        content.Resource(Skip, MakeSkip());
    }

    private static CustomIntroCamera_Duel MakeCinematic()
    {
        SceneObject eye = RaceCameras.MakeCameraObject(new SceneObject("Film"), "Two cars", 0.3f);
        eye.Transform.SetParent(null);
        eye.GetComponent<Camera>()!._fieldOfView = 38f;
        eye.GetOrAdd<CameraFadeAnimation>();
        var film = eye.GetOrAdd<CustomIntroCamera_Duel>();
        film._relativePosition = IntroCamera.CameraRelativePosition.Level;
        film._compatibleRaceModes = [DunvikGameModes.Single, DunvikGameModes.Duel, DunvikGameModes.GrandPrix, DunvikGameModes.RaceDebug];
        var shots = eye.GetOrAdd<CameraAnimationController>();
        shots._useAnimator = false;
        shots._randomize = false;
        shots._proceduralAnimation =
        [
            // The camera moves past the noses of the cars, from the rival to the player.
            AddShot(eye, 4.2f, 1, (new(3.6f, 1.3f, 2.6f), new(2.4f, 1.3f, 2.4f)), 0, (new(3f, 1.5f, 2.5f), new(1.8f, 1.6f, 2.5f))),
            // The camera moves along the player's wheels, close to the road.
            AddShot(eye, 3.4f, 0, (new(3.2f, 0.9f, -2.2f), new(3f, 1f, 0f)), 0, (new(3f, 1f, -1f), new(2.8f, 1.4f, 1.7f))),
            // The camera descends behind the player's car and looks along the first straight.
            AddShot(eye, 3.8f, 0, (new(-0.6f, 7f, -4.6f), new(0f, 4.5f, -3.4f)), 0, (new(0f, 4.6f, -3.6f), new(0f, 2.4f, -2.3f))),
        ];
        return film;
    }

    /// <summary>Creates the sound of a quick camera movement, with random variations.</summary>
    private static SceneObject MakeCutSound()
    {
        var breath = new SceneObject("Cut");
        var sound = breath.GetOrAdd<EnhancedAudioComponent>();
        foreach (SoundClip clip in new[] { CameraSounds.Rising, CameraSounds.Falling })
        {
            sound._audioSources.Add(MenuSounds.AddSource(breath.Child(clip.Name).Transform, SoundMixers.Game, clip));
            sound._randomWeights.Add(1f);
        }
        sound._avoidSameAudioSourceTwice = true;
        sound._lowerRandomPitchRange = 0.85f;
        sound._upperRandomPitchRange = 1.1f;
        sound._lowerRandomVolumeRange = -4f;
        sound._upperRandomVolumeRange = 0f;
        return breath;
    }

    /// <summary>Plays the sound at the start of each shot.</summary>
    private static void AddCutSounds(SceneObject film, SceneObject breath)
    {
        var cuts = new AnimationClip("Cuts");
        float begin = 0f;
        foreach (CameraProceduralAnimation shot in film.GetComponents<CameraProceduralAnimation>())
        {
            cuts.AddEvent(new ClipEvent(begin + 0.02f, nameof(AnimationSoundEventSlave.Aser), breath));
            begin += shot._animTime;
        }
        film.GetOrAdd<Animator>().Controller = new AnimatorBuilder("Film").State("Cuts", cuts);
        film.GetOrAdd<AnimationSoundEventPlayer>();
    }

    /// <summary>Creates the button that skips the intro. The inputs for continue and back press it, too.</summary>
    private static SceneObject MakeSkip()
    {
        Canvas screen = UiKit.Screen("Skip", order: 6);
        var skip = screen.SceneObject.AddComponent<CinematicSkipButton>();
        skip._button = UiKit
            .Button(screen, "")
            .At(UiAnchor.BottomRight, -UiStyle.Margin, 64f, 300f, UiStyle.ButtonHeight)
            .WithText("RACE_SKIP_FILM");
        screen.SceneObject.AddComponent<FocusKeeper>()._main = skip._button;
        screen.SceneObject.AddComponent<BackButtonInput>()._backButton = skip._button;
        return screen.SceneObject;
    }

    /// <summary>Adds a shot in which the camera gradually changes from one path to another.</summary>
    /// <param name="from">
    /// The first path, relative to the first car. Positions are measured from the car's centre, in multiples of half its size.
    /// </param>
    /// <param name="to">The second path, relative to the second car.</param>
    private static CameraProceduralAnimation AddShot(
        SceneObject eye,
        float seconds,
        int first,
        (Vector3 Begin, Vector3 End) from,
        int second,
        (Vector3 Begin, Vector3 End) to
    )
    {
        var shot = eye.AddComponent<CameraProceduralAnimation>();
        shot._animTime = seconds;
        shot._availableSegments = [.. _allSegments];
        shot._interpolations = [AnimationCurve.Smooth((0f, 0f), (0.65f, 1f))];
        shot._dynamicPoints = [MakeWayPoint(first, from, seconds), MakeWayPoint(second, to, seconds)];
        return shot;
    }

    private static DynamicAnimationWayPoint MakeWayPoint(int car, (Vector3 Begin, Vector3 End) way, float seconds) =>
        new()
        {
            _entityIndex = car,
            _endTime = seconds,
            _BBOffset = Along(way.Begin, way.End),
            _relativeBBLookAt = Along(new Vector3(0f, 0.9f, 0.3f), new Vector3(0f, 0.9f, 0.2f)),
        };

    private static Animation3DCurve Along(Vector3 from, Vector3 to) =>
        new()
        {
            _interpolationX = AnimationCurve.Linear((0f, from.X), (1f, to.X)),
            _interpolationY = AnimationCurve.Linear((0f, from.Y), (1f, to.Y)),
            _interpolationZ = AnimationCurve.Linear((0f, from.Z), (1f, to.Z)),
        };
}
