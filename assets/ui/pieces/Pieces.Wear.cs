using Zorvik.Assets.Sounds;
using Zorvik.UI;

namespace Zorvik.Assets.Ui;

public static partial class Pieces
{
    private const int WearPieces = 10;
    private const int WearPerPiece = 10;

    /// <summary>Adds a bar of ten segments, which shows a car's condition. For a new car, all segments are filled.</summary>
    public static T Wear<T>(this Component parent, float height = 40f)
        where T : WearBar, new()
    {
        HorizontalLayout row = UiKit.Row(parent, 6f).Sized(height: height);
        var bar = row.SceneObject.AddComponent<T>();
        bar._sfxGaugeMovement = MenuSounds.Rattle;
        for (int i = 0; i < WearPieces; i++)
        {
            Image back = UiKit.Shape(row, null, UiStyle.Line, "Piece").Sized(height: height, flexible: 1f);
            Image front = UiKit.Shape(back, null, UiStyle.Good, "Wear").Fill();
            front.Kind = ImageKind.Filled;
            var piece = back.SceneObject.AddComponent<WearBriquette>();
            piece._lowerWearBound = i * WearPerPiece;
            piece._upperWearBound = (i + 1) * WearPerPiece;
            piece._frontImage = front;
            bar._briquettes.Add(piece);
        }
        return bar;
    }
}
