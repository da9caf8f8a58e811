using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Graphics;
using Zorvik.UI;

namespace Zorvik.Assets.WorldMap;

/// <summary>The podium for the three winners of an event and their cars, each below a card.</summary>
internal sealed class PodiumStage : ContentPiece
{
    private const string Steps = "GUI/Templates/League/PodiumSet";
    private const float Step = 0.45f;
    private const float StepSpacing = 4.6f;
    private const float Length = 6.4f;

    /// <summary>Ranks from left to right, as seen by the camera.</summary>
    private static readonly int[] _ranks = [2, 1, 3];

    public override void Build(ContentOutput content) => content.Bundle(Steps, MakeSteps());

    /// <param name="stage">Empty, and not visible to other cameras.</param>
    public static UIPodiumView Add(SceneObject stage, ContentOutput content)
    {
        SceneObject eye = Showroom.MakeCameraObject(
            stage.Child("Camera", new Vector3(0f, 3.4f, 13f), new Vector3(6.6f, 180f, 0f)),
            nearPlane: 0.3f
        );
        eye.GetComponent<Camera>()!._background = UiStyle.Panel.WithAlpha(1f);
        eye.GetComponent<Camera>()!._fieldOfView = 34f;
        var filmed = eye.GetComponent<ZorvikCamera>()!;
        // The menu shows the camera's image as a texture. Only cameras with post effects can draw to a texture.
        filmed._presence = PostEffectPresence.Required;
        Showroom.AddRunway(stage.Child("Floor", turned: new Vector3(0f, 180f, 0f)), width: 60f);
        UIPodiumView view = Add(stage, content.From<VehicleTemplates, SceneObject>(VehicleTemplates.Unnumbered).GetComponent<Actor>()!);
        // The text's resolution depends on this camera.
        foreach (Canvas card in stage.GetComponentsInChildren<Canvas>(includeInactive: true))
            card.Camera = filmed.Camera;
        view._viewCamera = filmed;
        view._podiumDatabase = content.Data<UIPodiumDatabase>("Podiums", podiums =>
        {
            podiums._diapoNamesDataAsset = content.Data<ChampionshipDiapoNames>(
                nameof(ChampionshipDiapoNames),
                ChampionshipSlides.FillNames
            );
            podiums._entries = [new UIPodiumDatabaseEntry { _setBundlePath = Steps }];
        });
        return view;
    }

    public static UIPodiumView Add(SceneObject stage, Actor car)
    {
        UIPodiumView view = stage.GetOrAdd<UIPodiumView>();
        view._podiumSetParent = stage.Transform;
        // `_podiumRacers` starts with the winner's place, not with the one on the left.
        SceneObject wait = MakeSpinner(stage.Child("Templates").Deactivate());
        view._podiumRacers = [.. _ranks.Order().Select(rank => MakePlace(stage, rank, car, wait))];
        return view;
    }

    public static SceneObject MakeSteps()
    {
        var steps = new MeshBuilder();
        foreach (int rank in _ranks)
        {
            steps.Color = rank == 1 ? UiStyle.Gold : UiStyle.Raised;
            steps.Add(
                Shapes.Box(StepSpacing - 0.3f, HeightOf(rank), Length, 0.08f),
                Matrix4x4.Translate(new Vector3(SideOf(rank), HeightOf(rank) * 0.5f, 0f))
            );
        }
        var set = new SceneObject("Podium");
        set.WithMesh(steps.Build("Podium"), MapLand.Matte("Podium", 0.2f));
        return set;
    }

    private static float HeightOf(int rank) => (4 - rank) * Step;

    private static float SideOf(int rank) => (1 - Array.IndexOf(_ranks, rank)) * StepSpacing;

    private static PodiumRacer MakePlace(SceneObject stage, int rank, Actor car, SceneObject wait)
    {
        SceneObject at = stage.Child($"Place {rank}", new Vector3(SideOf(rank), HeightOf(rank), 0f));
        PodiumRacer place = at.GetOrAdd<PodiumRacer>();
        place._actorParent = at.Transform;
        place._actorTemplate = car;
        place._podiumRacerAR = MakeCard(at.Transform);
        place._loaderObjectTemplate = wait;
        return place;
    }

    /// <summary>Creates the spinner that is shown until a car is loaded.</summary>
    private static SceneObject MakeSpinner(SceneObject holder)
    {
        Canvas sign = MakeSign(holder.Transform, "Waiting", 0.8f, new Vector2(120f, 120f));
        UiKit.Spinner(sign, UiStyle.Gold).Fill();
        return sign.SceneObject;
    }

    private static Canvas MakeSign(Transform place, string name, float height, Vector2 size)
    {
        var sign = new SceneObject(name) { Layer = Layers.Ui }.AddComponent<Canvas>();
        sign.Mode = CanvasMode.World;
        sign.Transform.SetParent(place, keepWorldPlace: false);
        sign.Transform.LocalPosition = new Vector3(0f, height, 0f);
        sign.Transform.LocalEulerAngles = new Vector3(0f, 180f, 0f);
        sign.Transform.LocalScale = Vector3.One * 0.008f;
        ((UiRect)sign.Transform).SizeDelta = size;
        return sign;
    }

    private static PodiumRacerAR MakeCard(Transform place)
    {
        Canvas sign = MakeSign(place, "Card", 2.2f, new Vector2(460f, 130f));
        Image ground = UiKit.Panel(sign, UiStyle.Panel, UiStyle.Slant, name: "Ground").Fill();
        sign.SceneObject.SetActive(false);
        var card = sign.SceneObject.AddComponent<PodiumRacerAR>();
        card._portrait = UiKit.Shape(ground, null, Color.White, "Flag").At(UiAnchor.TopLeft, 28f, -18f, 54f, 36f);
        card._textRank = UiKit.Text(ground, UiStyle.Heading, "", UiStyle.Gold).At(UiAnchor.TopLeft, 100f, -10f, 120f, 52f);
        card._textPoints = UiKit
            .Text(ground, UiStyle.Number, "", UiStyle.Good, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -30f, -10f, 120f, 52f);
        card._currentPlayerNicknameColor = UiStyle.Gold;
        card._textNickname = UiKit.Fit(UiKit.Text(ground, UiStyle.Action, "")).At(UiAnchor.BottomLeft, 24f, 12f, 410f, 50f);
        sign.SceneObject.SetActive(true);
        return card;
    }
}
