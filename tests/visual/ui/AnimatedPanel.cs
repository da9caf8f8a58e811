using Zorvik.Assets.Ui;

namespace Zorvik.Visual;

/// <summary>Race results that appear: an animation clip drives the panel, and its events start tweens.</summary>
internal sealed class AnimatedPanel : UiScene
{
    private static readonly (string Driver, string Time)[] _results =
    [
        ("Ayla Kivo", "24:18.402"),
        ("Milo Brandt", "24:19.377"),
        ("Sora Ito", "24:21.950"),
        ("Lena Duarte", "24:26.118"),
        ("Tom Okafor", "24:31.006"),
    ];

    public override string Shows =>
        "a panel whose rows appear in an animation, which also counts up the prize and pulses the button. Click to replay it";
    public override float ScreenshotTime => 0.9f;

    public override void Build()
    {
        AddEvents();
        Canvas screen = AddScreen();
        Image panel = UiKit.Panel(screen, UiStyle.Panel, throwsShadow: true, name: "Results").At(UiAnchor.MiddleCenter, 0f, 0f, 980f, 800f);
        panel.SceneObject.AddComponent<CanvasGroup>();
        var results = panel.SceneObject.AddComponent<Results>();
        Label title = UiKit.Text(panel, UiStyle.Title, "VICTORY").At(UiAnchor.TopLeft, 48f, -36f, 700f, 100f);
        Image cup = UiKit.Shape(panel, UiShapes.Disc, UiStyle.Gold, "Cup").At(UiAnchor.TopRight, -48f, -36f, 108f, 108f);
        UiKit.Text(cup, UiStyle.Heading, "1", UiStyle.Ink, UiAnchor.MiddleCenter).Fill();

        ClipBuilder open = new ClipBuilder("Open", panel)
            .Fade(panel, 0f, 1f, 0.25f)
            .Slide(panel, new Vector2(0f, -60f), default, 0.4f, Ease.OutBack)
            .At(0.1f)
            .Slide(title, new Vector2(-160f, 0f), default, 0.5f)
            .Fade(title, 0f, 1f, 0.3f)
            .At(0.55f)
            .Pop(cup, 0.6f, ease: Ease.OutElastic);
        for (int i = 0; i < _results.Length; i++)
        {
            Image row = UiKit
                .Panel(panel, UiStyle.Raised, UiStyle.Slant, name: $"Row {i}")
                .At(UiAnchor.TopCenter, 0f, -176f - i * 84f, 860f, 70f);
            row.SceneObject.AddComponent<CanvasGroup>();
            UiKit.Text(row, UiStyle.Number, $"{i + 1}", UiStyle.Gold, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 16f, 0f, 70f, 60f);
            UiKit.Text(row, UiStyle.Plain, _results[i].Driver).Fill(110f);
            UiKit.Text(row, UiStyle.Number, _results[i].Time, alignment: UiAnchor.MiddleRight).Fill(right: 40f);
            open.At(0.35f + i * 0.12f).Slide(row, new Vector2(220f, 0f), default, 0.45f).Fade(row, 0f, 1f, 0.3f).Call(results.Mark, i);
        }
        results.Prize = UiKit.Text(panel, UiStyle.Heading, "0 CR", UiStyle.Gold).At(UiAnchor.BottomLeft, 60f, 64f, 420f, 60f);
        results.Next = UiKit.Button(panel, "CONTINUE", isMain: true).At(UiAnchor.BottomRight, -60f, 56f, 300f, UiStyle.ButtonHeight);
        open.At(1f).Call(results.CountPrize, 12500).At(1.5f).Call(results.Invite);

        var player = panel.SceneObject.AddComponent<ClipPlayer>();
        player.Clip = open;
        player.Play();
        results.Next.Clicked.AddListener(results.Replay);
    }

    private sealed class Results : Component
    {
        private float _prize;

        public Label Prize { get; set; } = null!;
        public Button Next { get; set; } = null!;

        public void Replay()
        {
            Tween.KillAll(this);
            Next.Transform.LocalScale = Vector3.One;
            SetPrize(0f);
            GetComponent<ClipPlayer>()!.Play();
        }

        /// <summary>Flashes a row as it arrives.</summary>
        public void Mark(int row)
        {
            var face = Transform.Find($"Row {row}")!.SceneObject.GetComponent<Image>()!;
            face.Color = row == 0 ? UiStyle.Accent : UiStyle.Sky;
            Tween.Color(face, row == 0 ? UiStyle.Accent.WithAlpha(0.75f) : UiStyle.Raised, 0.9f).BoundTo(this);
        }

        public void CountPrize(int amount) => Tween.Value(() => _prize, SetPrize, amount, 1.2f).With(Ease.OutCubic).BoundTo(this);

        public void Invite() =>
            new TweenSequence()
                .Append(Tween.Scale(Next.Transform, 1.06f, 0.35f).With(Ease.InOutSine))
                .Append(Tween.Scale(Next.Transform, 1f, 0.35f).With(Ease.InOutSine))
                .Wait(0.5f)
                .Loop()
                .BoundTo(this);

        private void SetPrize(float amount)
        {
            _prize = amount;
            Prize.Text = $"{(int)amount:N0} CR";
        }
    }
}
