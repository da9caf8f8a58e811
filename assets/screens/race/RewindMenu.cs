using Zorvik.Assets.Sounds;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The menu at the bottom of the screen during a rewind, with a timeline of the last seconds and the price for resuming.</summary>
internal sealed class RewindMenu : ContentPiece, IScreenTexts
{
    private const float Width = 1200f;
    private const float Height = 270f;

    public static GameText[] Texts =>
        [
            new("CONTROL_REWIND", "Rewind", "Rembobiner", "Zurückspulen", "Rebobinar", "Riavvolgi"),
            new(
                "REWIND_DRIVE_ON",
                "Resume from here:  %%price%%",
                "Repartir d'ici :  %%price%%",
                "Von hier weiterfahren:  %%price%%",
                "Seguir desde aquí:  %%price%%",
                "Riparti da qui:  %%price%%"
            ),
            new("REWIND_NO_TICKETS", "no tickets left", "plus de tickets", "keine Tickets mehr", "sin tickets", "niente ticket"),
            new(
                "REWIND_NONE_LEFT",
                "No rewinds left. Get more?",
                "Plus de rembobinages. En acheter ?",
                "Zurückspulen aufgebraucht. Mehr kaufen?",
                "No quedan rebobinados. ¿Conseguir más?",
                "Nessun riavvolgimento rimasto. Prenderne altri?"
            ),
            new("REWIND_BUY", "Go to shop", "À la boutique", "Zum Shop", "A la tienda", "Al negozio"),
        ];

    public override void Build(ContentOutput content) => content.Bundle(BundlePaths.RewindMenu, Menu().SceneObject);

    private static UIRewind Menu()
    {
        var menu = UiKit.Root<UIRewind>("Rewind");
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        Image panel = UiKit.Panel(menu, UiStyle.Panel, UiStyle.Slant, name: "Panel").At(UiAnchor.BottomCenter, 0f, 60f, Width, Height);
        menu._slider = UiKit.Slider(panel, 1f).At(UiAnchor.TopCenter, 0f, -36f, Width - 260f, UiStyle.RowHeight);
        menu._sliderHandle = (Image)menu._slider.TargetGraphic!;
        menu._sliderLeftSprite = UiShapes.Ring;
        menu._sliderCenterSprite = UiShapes.Disc;
        menu._sliderRightSprite = UiShapes.Ring;
        menu._rewindCounter = UiKit
            .Text(panel, UiStyle.Heading, "x3", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopRight, -20f, -36f, 100f, UiStyle.RowHeight);

        menu._panelRewindButton = UiKit.Box(panel, "Buttons").At(UiAnchor.BottomCenter, 0f, 40f, Width - 80f, UiStyle.ButtonHeight);
        menu._fastRewindButton = Step(menu._panelRewindButton, UiAnchor.MiddleLeft, 180f, menu.OnFastRewindButtonPressed);
        menu._fastForwardButton = Step(menu._panelRewindButton, UiAnchor.MiddleRight, 0f, menu.OnFastForwardButtonPressed);
        menu._cancelButton = UiKit
            .Button(menu._panelRewindButton, "")
            .At(UiAnchor.MiddleCenter, -290f, 0f, 280f, UiStyle.ButtonHeight)
            .OnClick(menu.OnCancelButtonPressed)
            .WithText("COMMON_CANCEL");
        menu._validateButton = UiKit
            .Button(menu._panelRewindButton, "", isMain: true)
            .At(UiAnchor.MiddleCenter, 150f, 0f, 560f, UiStyle.ButtonHeight)
            .OnClick(menu.OnValidateButtonPressed)
            .WithText("REWIND_DRIVE_ON");
        menu._defaultButton = UiKit
            .Button(panel, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, 40f, 560f, UiStyle.ButtonHeight)
            .OnClick(menu.OnDefaultButtonPressed)
            .WithText("REWIND_DRIVE_ON");
        // Left and right move through the recording, not between buttons.
        menu._defaultButton._navigation = default;
        menu._defaultAppearance = menu._defaultButton.SceneObject.AddComponent<CanvasGroup>();
        menu._driveOnTexts = new[] { menu._validateButton, menu._defaultButton }
            .Select(static button => button.GetComponentInChildren<LocalizedRichText>(includeInactive: true)!)
            .ToList();
        menu._shopPopUp = Shop(menu);
        menu._rewindSoundTemplate = AddRewindSound(menu);
        return menu;
    }

    /// <summary>Adds a button with two arrows.</summary>
    private static Button Step(Component parent, UiAnchor place, float turn, Action pressed)
    {
        Button step = UiKit.Button(parent, "").At(place, 0f, 0f, 120f, UiStyle.ButtonHeight).OnClick(pressed);
        foreach (float x in new[] { -12f, 12f })
        {
            UiKit.Shape(step, UiShapes.Next, UiStyle.Text, "Arrow").At(UiAnchor.MiddleCenter, x, 0f, 48f, 48f).Transform.LocalEulerAngles =
                new Vector3(0f, 0f, turn);
        }
        return step;
    }

    private static SceneObject Shop(UIRewind menu)
    {
        Image shop = UiKit.Panel(menu, UiStyle.Panel, UiStyle.Slant, name: "Shop").At(UiAnchor.MiddleCenter, 0f, 60f, 900f, 260f);
        UiKit
            .Fit(UiKit.Text(shop, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -30f, 820f, 90f)
            .WithText("REWIND_NONE_LEFT");
        UiKit
            .Button(shop, "", isMain: true)
            .At(UiAnchor.BottomCenter, 205f, 40f, 380f, UiStyle.ButtonHeight)
            .OnClick(menu.OnBuyButton)
            .OnClick(menu.OnBuyRewindButtonPressed)
            .WithText("REWIND_BUY");
        UiKit
            .Button(shop, "")
            .At(UiAnchor.BottomCenter, -205f, 40f, 380f, UiStyle.ButtonHeight)
            .OnClick(menu.OnBuyCancel)
            .WithText("COMMON_CANCEL");
        return shop.SceneObject;
    }

    /// <summary>Adds the sound of a rewinding tape.</summary>
    private static SoundSource AddRewindSound(Component menu)
    {
        const float seconds = 0.5f;
        SoundClip clip = Wave.Noise(seconds)
            .BandPass(1500f, 2f)
            .Gain(static time => 0.6f + 0.4f * MathF.Sin(time * 16f * MathF.PI * 2f))
            .Normalize(0.12f)
            .ToClip("Rewind");
        SoundSource source = MenuSounds.AddSource(UiKit.Box(menu, "Sound"), SoundMixers.Game, clip);
        source._loops = true;
        return source;
    }
}
