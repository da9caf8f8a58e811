/*
 * Bundles one sheet of button images for each family of gamepads. Build joins a family's own
 * buttons with the shared ones, has TextPictures draw the needed pictures, and fills a sheet that
 * is indexed by control. Paths maps each input style to the bundle of its family, or to an empty
 * path for styles without one. Both sides form the path from the same prefix and family name, so
 * they must change together.
 */
using Zorvik.Inputs;
using static Zorvik.Inputs.InputControlType;

namespace Zorvik.Assets.Ui;

/// <summary>Large images of gamepad buttons. Keys are shown by name instead.</summary>
internal sealed class ButtonPictures : ContentPiece
{
    /// <summary>
    /// The family names are the ends of the bundle paths, in Build as well as in Paths.
    /// </summary>
    private const string Letters = "Letters";
    private const string Shapes = "Shapes";
    private const string Plain = "Plain";

    /// <summary>For each gamepad type, the indices of its buttons' icons in <see cref="TextPictures"/>.</summary>
    private static readonly (string Family, (InputControlType Control, int Picture)[] Buttons)[] _families =
    [
        (
            Letters,
            [
                (Action1, 35),
                (Action2, 36),
                (Action3, 34),
                (Action4, 37),
                (LeftBumper, 38),
                (RightBumper, 39),
                (LeftTrigger, 40),
                (RightTrigger, 41),
                (Start, 48),
                (Back, 118),
            ]
        ),
        (
            Shapes,
            [
                (Action1, 12),
                (Action2, 14),
                (Action3, 13),
                (Action4, 15),
                (LeftBumper, 116),
                (RightBumper, 117),
                (LeftTrigger, 19),
                (RightTrigger, 20),
                (Start, 47),
                (Back, 119),
            ]
        ),
        (
            Plain,
            [
                (Action1, 43),
                (Action2, 44),
                (Action3, 42),
                (Action4, 45),
                (LeftBumper, 116),
                (RightBumper, 117),
                (LeftTrigger, 19),
                (RightTrigger, 20),
                (Start, 49),
                (Back, 118),
            ]
        ),
    ];

    /// <summary>
    /// Controls that look the same in each family. The four directions of a stick use a single
    /// picture, so picture numbers repeat here.
    /// </summary>
    private static readonly (InputControlType, int)[] _shared =
    [
        (LeftStickButton, 113),
        (RightStickButton, 112),
        (LeftStickUp, 17),
        (LeftStickDown, 17),
        (LeftStickLeft, 17),
        (LeftStickRight, 17),
        (RightStickUp, 18),
        (RightStickDown, 18),
        (RightStickLeft, 18),
        (RightStickRight, 18),
        (DPadUp, 96),
        (DPadDown, 97),
        (DPadRight, 98),
        (DPadLeft, 99),
    ];

    /// <summary>Paths by input style.</summary>
    public static string[] Paths =>
        Enum.GetValues<InputStyle>()
            .Select(static style =>
                style switch
                {
                    InputStyle.XBox360 or InputStyle.XBoxOne => BundlePaths.ButtonPictures + Letters,
                    InputStyle.PS3 or InputStyle.PS4 => BundlePaths.ButtonPictures + Shapes,
                    InputStyle.Unknown or InputStyle.DefaultGamepad => BundlePaths.ButtonPictures + Plain,
                    _ => "",
                }
            )
            .ToArray();

    public override void Build(ContentOutput content)
    {
        foreach ((string family, (InputControlType Control, int Picture)[] buttons) in _families)
        {
            (InputControlType Control, int Picture)[] all = [.. buttons, .. _shared];
            // Each picture is drawn once, however many controls show it. For Letters, 24 controls
            // need only 18 pictures.
            int[] numbers = [.. all.Select(static button => button.Picture).Distinct()];
            Sprite[] pictures = TextPictures.MakeLarge($"Buttons {family}", numbers);
            content.Bundle(BundlePaths.ButtonPictures + family, content.Data<ButtonsSpriteSheet>(family, sheet =>
                {
                    // The position of a number in numbers is also that of its sprite in pictures.
                    // For Letters, LeftStickUp and LeftStickDown both have picture 17, which is at
                    // position 12, so they share one sprite. Each number is found, because numbers
                    // was made from the same list.
                    foreach ((InputControlType control, int picture) in all)
                        sheet._sprites[(int)control] = pictures[Array.IndexOf(numbers, picture)];
                }));
        }
    }
}
