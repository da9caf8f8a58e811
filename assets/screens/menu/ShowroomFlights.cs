using Zorvik.Assets.Ui;
using Zorvik.Common.Camera;
using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Camera flights around the player's car that start when the menu isn't used.</summary>
internal static class ShowroomFlights
{
    /// <summary>
    /// The camera moves on an arc around the car, while its target moves from LooksFrom to LooksTo. All positions are relative to the car.
    /// </summary>
    private readonly record struct Flight(
        string Name,
        float Seconds,
        Vector3 From,
        Vector3 To,
        Vector3 LooksFrom,
        Vector3 LooksTo,
        float FieldOfView
    );

    private static readonly Flight[] _flights =
    [
        new("Along the side", 8f, new(2.6f, 0.4f, 3.4f), new(2.6f, 0.55f, -2.6f), new(0f, 0.4f, 1.9f), new(0f, 0.5f, -1.4f), 34f),
        new("From above", 9f, new(1.4f, 3.4f, 5.2f), new(5.4f, 1.1f, 0.6f), new(0f, 0.3f, 0.4f), new(0f, 0.45f, 0f), 36f),
        new("Off the nose", 8f, new(0.7f, 0.35f, 4f), new(2.2f, 1.1f, 6.6f), new(0f, 0.35f, 1.6f), new(0f, 0.5f, 0f), 32f),
        new("Behind the wing", 8f, new(-1.3f, 1.5f, -4.2f), new(-4.4f, 0.7f, -2.8f), new(0f, 0.7f, -1.8f), new(0f, 0.45f, 0f), 36f),
    ];

    /// <summary>Adds the flights. Must be called after everything that they hide has been created.</summary>
    public static void Add(UIMainMenu menu)
    {
        SceneObject room = menu._carCamera!.Transform.Parent!.SceneObject;
        // The flights are relative to the car, which is turned towards the usual camera.
        SceneObject holder = room.Child("Films", new Vector3(0f, Showroom.StandHeight, 0f), new Vector3(0f, 180f, 0f));
        AttractModeCamera films = menu._carCamera._attractCamera = holder.GetOrAdd<AttractModeCamera>();
        films.timelineClips = [.. _flights.Select(flight => Make(holder, flight))];
        films.disableList =
        [
            menu._header!.SceneObject,
            menu._navigator.SceneObject,
            menu._initialPanel.SceneObject,
            .. menu._researchSlots is { } blueprints ? [blueprints.SceneObject] : Array.Empty<SceneObject>(),
        ];
        Image dark = menu._attractModeFadePlane = UiKit.Shape(menu, null, UiStyle.Ink.WithAlpha(0f), "Dark").Fill();
        dark.SceneObject.SetActive(false);
    }

    private static SequencePlayer Make(SceneObject holder, Flight flight)
    {
        SceneObject film = holder.Child(flight.Name);
        SceneObject eye = Showroom.MakeCameraObject(film.Child("Eye"), nearPlane: 0.05f);
        eye.Tag = Camera.MainTag;
        eye.GetComponent<Camera>()!._fieldOfView = flight.FieldOfView;
        AnimationClip clip = CameraFlight.Make(
            flight.Name,
            flight.Seconds,
            part => Vector3.Slerp(flight.From, flight.To, Ease(part)),
            part => Vector3.Lerp(flight.LooksFrom, flight.LooksTo, Ease(part))
        );
        SequencePlayer player = film.GetOrAdd<SequencePlayer>();
        player.PlaysOnActivation = false;
        return player.Add(eye, clip);

        static float Ease(float part) => Maths.SmoothStep(0f, 1f, part) * 0.4f + part * 0.6f;
    }
}
