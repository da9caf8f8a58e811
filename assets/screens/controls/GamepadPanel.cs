using SkiaSharp;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Tools;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Messages about connected and disconnected gamepads during a race, and an overview of their buttons.</summary>
internal sealed class GamepadPanel : ContentPiece, IScreenTexts
{
    private const string Pictures = "Kivo/Sprites/Gamepads/";
    private const string Letters = "Letters";
    private const string Shapes = "Shapes";
    private const string Plain = "Plain";
    private const int PictureWidth = 420;
    private const int PictureHeight = 280;

    // In the order of the commands in GamepadConnectionUI.
    private static readonly string[] _captions = ["GAMEPAD_ACCELERATE", "GAMEPAD_STEER", "GAMEPAD_BRAKE", "GAMEPAD_DRS", "GAMEPAD_PAUSE"];

    /// <summary>The types of gamepads, with the images of their four action buttons, anticlockwise from the lowest.</summary>
    private static readonly (string Name, int[] Buttons, bool IsStickLow)[] _pads =
    [
        (Letters, [35, 36, 37, 34], false),
        (Shapes, [12, 14, 15, 13], true),
        (Plain, [43, 44, 45, 42], false),
    ];

    public static GameText[] Texts =>
        [
            new("GAMEPAD_CONNECTED", "Gamepad connected", "Manette connectée", "Gamepad verbunden", "Mando conectado", "Gamepad collegato"),
            new(
                "GAMEPAD_DISCONNECTED",
                "Gamepad disconnected",
                "Manette déconnectée",
                "Gamepad getrennt",
                "Mando desconectado",
                "Gamepad scollegato"
            ),
            new("GAMEPAD_TITLE", "Your gamepad", "Votre manette", "Dein Gamepad", "Tu mando", "Il tuo gamepad"),
            new(
                _captions[0],
                "%%accelerationCommand%%  Throttle",
                "%%accelerationCommand%%  Accélérer",
                "%%accelerationCommand%%  Gas",
                "%%accelerationCommand%%  Acelerar",
                "%%accelerationCommand%%  Accelera"
            ),
            new(
                _captions[1],
                "%%wheelAxisCommand%%  Steer",
                "%%wheelAxisCommand%%  Tourner",
                "%%wheelAxisCommand%%  Lenken",
                "%%wheelAxisCommand%%  Girar",
                "%%wheelAxisCommand%%  Sterza"
            ),
            new(
                _captions[2],
                "%%brakeCommand%%  Brake",
                "%%brakeCommand%%  Freiner",
                "%%brakeCommand%%  Bremsen",
                "%%brakeCommand%%  Frenar",
                "%%brakeCommand%%  Frena"
            ),
            new(
                _captions[3],
                "%%drsCommand%%  Clutch and DRS",
                "%%drsCommand%%  Embrayage et DRS",
                "%%drsCommand%%  Kupplung und DRS",
                "%%drsCommand%%  Embrague y DRS",
                "%%drsCommand%%  Frizione e DRS"
            ),
            new(
                _captions[4],
                "%%pauseCommand%%  Pause",
                "%%pauseCommand%%  Pause",
                "%%pauseCommand%%  Pause",
                "%%pauseCommand%%  Pausa",
                "%%pauseCommand%%  Pausa"
            ),
        ];

    public static void AddTo(UiRect screen)
    {
        UiRect root = UiKit.Box(screen, "Gamepads").Fill();
        var panel = root.SceneObject.AddComponent<GamepadConnectionUI>();
        // The banner is at the bottom, because the start lights are at the top.
        Image banner = UiKit
            .Panel(root, UiStyle.Panel.WithAlpha(0.92f), UiStyle.Slant, name: "Banner")
            .At(UiAnchor.BottomCenter, -250f, 48f, 520f, 72f);
        panel._container = banner.SceneObject;
        panel._connectedGamepadGo = Word("GAMEPAD_CONNECTED", UiStyle.Gold);
        panel._disconnectedGamepadGo = Word("GAMEPAD_DISCONNECTED", UiStyle.Accent);

        // Leaves room for tutorial texts above the panel.
        Image bindings = UiKit
            .Panel(root, UiStyle.Panel.WithAlpha(0.94f), throwsShadow: true, name: "Bindings")
            .At(UiAnchor.MiddleLeft, UiStyle.Margin, -90f, 520f, 640f);
        panel._bindingsPanelGo = bindings.SceneObject;
        UiKit.Text(bindings, UiStyle.Heading, "", UiStyle.Gold).WithText("GAMEPAD_TITLE").At(UiAnchor.TopLeft, 48f, -36f, 380f, 48f);
        panel._bindingsImage = UiKit
            .Shape(bindings, null, Color.White, "Gamepad")
            .At(UiAnchor.TopCenter, 0f, -84f, PictureWidth, PictureHeight);
        panel._captions = _captions
            .Select(
                (caption, i) =>
                    UiKit
                        .Text(bindings, UiStyle.Plain, "")
                        .WithText(caption)
                        .At(UiAnchor.TopLeft, 56f, -364f - 52f * i, 420f, 52f)
                        .GetComponent<LocalizedRichText>()!
            )
            .ToArray();
        UiKit.CloseCross(bindings, panel.CloseBindings);
        panel._xboxStyleBindingsPath = Pictures + Letters;
        panel._psStyleBindingsPath = Pictures + Shapes;
        panel._defaultStyleBindingsPath = Pictures + Plain;

        SceneObject Word(string text, Color color) =>
            UiKit.Text(banner, UiStyle.Plain, "", color, UiAnchor.MiddleCenter).WithText(text).Fill().SceneObject;
    }

    public override void Build(ContentOutput content)
    {
        var atlas = new SpriteAtlas("Gamepads", 1024);
        foreach ((string name, int[] buttons, bool isStickLow) in _pads)
        {
            atlas.Add(name, PictureWidth * 2, PictureHeight * 2, canvas =>
            {
                canvas.Scale(2f);
                DrawPad(canvas, buttons, isStickLow);
            });
        }
        Sprite[] made = atlas.Build();
        for (int i = 0; i < made.Length; i++)
            content.Resource(Pictures + _pads[i].Name, made[i]);
    }

    private static void DrawPad(SKCanvas canvas, int[] buttons, bool isStickLow)
    {
        // The triggers protrude behind the body.
        foreach (float x in new[] { 104f, 316f })
        {
            using SKPaint back = Picture.Fill(UiStyle.Muted);
            canvas.DrawRoundRect(SKRect.Create(x - 42f, 22f, 84f, 60f), 20f, 20f, back);
        }
        using SKPath body = SKPath.ParseSvgPathData(
            "M110 48 C150 40 160 54 210 54 C260 54 270 40 310 48 C362 58 378 118 394 190 C404 236 392 262 364 260 C330 258 318 204 290 196 H130 C102 204 90 258 56 260 C28 262 16 236 26 190 C42 118 58 58 110 48 Z"
        );
        using SKPaint face = Picture.Fill(UiStyle.Raised);
        using SKPaint edge = Picture.Stroke(UiStyle.Muted, 4f);
        canvas.DrawPath(body, face);
        canvas.DrawPath(body, edge);
        (float x, float y) stick = isStickLow ? (156f, 166f) : (104f, 108f);
        (float x, float y) cross = isStickLow ? (104f, 108f) : (156f, 166f);
        TextPictures.DrawAt(canvas, 17, stick.x, stick.y, 60f);
        TextPictures.DrawAt(canvas, 46, cross.x, cross.y, 54f);
        TextPictures.DrawAt(canvas, 18, 264f, 166f, 60f);
        (float, float)[] places = [(316f, 136f), (344f, 108f), (316f, 80f), (288f, 108f)];
        for (int i = 0; i < places.Length; i++)
            TextPictures.DrawAt(canvas, buttons[i], places[i].Item1, places[i].Item2, 32f);
        TextPictures.DrawAt(canvas, isStickLow ? 119 : 118, 178f, 96f, 22f);
        TextPictures.DrawAt(canvas, 48, 242f, 96f, 22f);
    }
}
