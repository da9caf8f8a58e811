/*
 * Requests one car per entry of a small table and hides everything on it but one wheel, so the
 * camera sees a row of five. Build prepares light, camera, ground and the car catalog first, then
 * requests the cars in a loop. The rest happens in the CreationCompleted handler, which keeps the
 * blur and dirt of its own loop pass.
 */
using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Common;
using Zorvik.Kivo.Rendering;

namespace Zorvik.Visual.World;

/// <summary>Wheels at different speeds, clean and dirty.</summary>
public sealed class Wheels : VisualScene
{
    public override string Shows => "wheels at rest, at 40 km/h and at racing speed, then with soil and dust";
    public override bool NeedsContent => true;

    public override void Build()
    {
        Daylight.Create(40f, 150f);
        AddCamera(new Vector3(5.2f, 0.9f, 0.6f), new Vector3(0f, 0.3f, 0f)).FieldOfView = 40f;
        Add("Ground", Shapes.Plane(900f, 900f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        CatalogGarage.Open();
        (float Blur, string? Dirt)[] looks = [(0f, null), (0.5f, null), (1f, null), (1f, "Earth"), (0f, "Dust")];
        // The cars stand 0.95 apart along z, from 0.2 for the first to -3.6 for the fifth. The
        // models repeat after three: offsets 0, 1, 2, 0, 1.
        for (int i = 0; i < looks.Length; i++)
        {
            (float blur, string? dirt) = looks[i];
            // Show only one wheel of each car.
            CatalogGarage
                .Make(VehicleTemplates.Menu, SeriesIds.GenericCar + i % 3, new Vector3(0f, 0f, i * -0.95f + 0.2f), Quaternion.Identity)
                .CreationCompleted += car =>
            {
                car.Transform.FindChildRecursively("H_Pilot", allowIncompleteName: false)!.SceneObject.SetActive(false);
                Transform shown = car.Transform.FindChildRecursively("H_WheelFR", allowIncompleteName: false)!;
                // Inactive parts are included, so a part that is activated later stays hidden too.
                foreach (Renderer part in car.GetComponentsInChildren<Renderer>(includeInactive: true))
                    part.Enabled = part.Transform.IsChildOf(shown);
                car.SceneObject.AddComponent<KivoWheelBlurrer>().SetBlurred(blur);
                if (dirt is null)
                    return;
                foreach (Renderer wheel in KivoWheelBlurrer.GetWheelRenderers(car.SceneObject))
                {
                    foreach (Material? material in wheel.Materials)
                        material!.MainTexture = Resources.Load<Texture>($"Vehicles/Wheels/{dirt}");
                }
            };
        }
    }
}
