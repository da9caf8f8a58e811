using Ads;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Ads;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Kivo.UI.Ads;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The game's own video ads with rewards, and the buttons that offer them.</summary>
internal sealed class Films : IStartManagers, IScreenTexts
{
    private const float LineHeight = 10f;
    private const float ShadeHeight = 520f;

    public static GameText[] Texts =>
        [
            new("COMMON_SHORTHOUR", "h", "h", "h", "h", "h"),
            new("COMMON_SHORTMINUTE", "min", "min", "min", "min", "min"),
            new("COMMON_PLAY_ONE_DUEL", "After one duel", "Après un duel", "Nach einem Duell", "Tras un duelo", "Dopo un duello"),
            new(
                "COMMON_PLAY_SEVERAL_DUELS",
                "After %%count%% duels",
                "Après %%count%% duels",
                "Nach %%count%% Duellen",
                "Tras %%count%% duelos",
                "Dopo %%count%% duelli"
            ),
            new("COMMON_LOADING", "Loading…", "Chargement…", "Lädt …", "Cargando…", "Caricamento…"),
            new("COMMON_COMMON_SKIP", "Skip", "Passer", "Überspringen", "Omitir", "Salta"),
            new("FILM_WATCH", "Watch a video", "Voir une vidéo", "Video ansehen", "Ver un vídeo", "Guarda un video"),
            new(
                "FILM_STAY",
                "Watch to the end to get your reward.",
                "À voir jusqu'au bout pour être récompensé.",
                "Bis zum Ende ansehen und Belohnung holen.",
                "Si lo ves entero, tiene premio.",
                "Guardalo fino alla fine per la ricompensa."
            ),
        ];

    public static void AddTo(StartParts start)
    {
        start.Managers.AddComponent<AdsManager>();
        start.Managers.AddComponent<KivoAdsGameplayManager>();
        Canvas screen = start.Screen("Films", ScreenOrders.RewardedVideos);
        var film = screen.SceneObject.AddComponent<VideoAdScreen>();
        UiRect root = UiKit.Box(screen, "Film").Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        film._panel = root.SceneObject.AddComponent<VideoAdPanel>();
        UiKit.Shape(root, null, UiStyle.Ink, "Ground").Fill().BlocksPointers = true;
        film._picture = UiKit.Shape(root, null, Color.White, "Picture").Fill();
        // The dark end is at the bottom.
        Image shade = UiKit
            .Shape(root, UiShapes.Fade, UiStyle.Ink.WithAlpha(0.9f), "Shade")
            .At(UiAnchor.MiddleCenter, 0f, 0f, ShadeHeight, 2800f);
        shade.Transform.LocalEulerAngles = new Vector3(0f, 0f, -90f);
        shade.UiRect.Set(new Vector2(0.5f, 0f), new Vector2(0.5f, 0f), new Vector2(0f, ShadeHeight / 2f), shade.UiRect.SizeDelta);
        film._nameText = UiKit
            .Text(root, new TypeStyle(UiStyle.Display, 110f), "")
            .At(UiAnchor.BottomLeft, UiStyle.Margin, 130f, 1300f, 130f);
        UiKit.Text(root, UiStyle.Plain, "", UiStyle.Muted).At(UiAnchor.BottomLeft, UiStyle.Margin, 84f, 900f, 40f).WithText("FILM_STAY");
        film._secondsText = UiKit
            .Text(root, new TypeStyle(UiStyle.Digits, 90f), "", UiStyle.Gold, UiAnchor.MiddleRight)
            .At(UiAnchor.BottomRight, -UiStyle.Margin, 130f, 240f, 110f);
        UiRect line = UiKit.Box(root, "Line");
        line.Pivot = new Vector2(0.5f, 0f);
        line.Set(Vector2.Zero, new Vector2(1f, 0f), new Vector2(0f, 44f), new Vector2(-2f * UiStyle.Margin, LineHeight));
        UiKit.Shape(line, null, UiStyle.Text.WithAlpha(0.22f), "Track").Fill();
        film._bar = UiKit.Shape(line, null, UiStyle.Gold, "Bar").Fill();
        film._bar.Kind = ImageKind.Filled;
        film._bar.FillAmount = 0f;
        ButtonClassic leave = UiKit
            .Button(root, "")
            .At(UiAnchor.TopRight, -UiStyle.Margin, -48f, 220f, 64f)
            .OnClick(film.Skip)
            .WithText("COMMON_BACK");
        film._panel._defaultSelectable = leave.SceneObject;
        root.SceneObject.SetActive(false);
    }

    /// <summary>Adds the button that starts an ad. It shows the reward, or when the next ad is available.</summary>
    public static KivoAnimatedAdButton AddButton(Component parent, KivoAdType type, float width)
    {
        UiRect place = UiKit.Box(parent, "Film").Sized(width, UiStyle.ButtonHeight);
        ButtonClassic face = UiKit.Button(place, "").Fill();
        var button = place.SceneObject.AddComponent<KivoAnimatedAdButton>();
        button._adType = type;
        button._button = face;
        button._visualContainer = face.SceneObject;
        UiKit.Fit(face.GetLabel()).Fill(0f, 26f).WithText("FILM_WATCH");
        button._adRewardText = Line(UiStyle.Gold);
        button._adCooldownText = Line(UiStyle.Muted);
        button._buttonScaleAnimation = face.WithPulse();
        face.SceneObject.SetActive(false);
        return button;

        Label Line(Color color) => UiKit.Fit(UiKit.Text(face, UiStyle.Small, "", color, UiAnchor.MiddleCenter)).Fill(12f, 6f, 12f, 42f);
    }
}
