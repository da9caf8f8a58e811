/*
 * Draws the ribbons of six circuits side by side, first forwards and then reversed in a second row
 * below, so that both directions of a circuit stand in one column.
 */
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Visual;

internal sealed class TrackRibbons : UiScene
{
    private static readonly string[] _levels = ["Larkmoor", "Skarfjall", "Valdoro", "PortLanterne", "MirageFlats", "Karsholm"];

    public override string Shows => "the course of each circuit with start line and direction, and the same in reverse below";
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 0.2f;

    public override void Build()
    {
        StaticConstructorAttribute.Initialize();
        Canvas screen = AddScreen();
        foreach (bool isReversed in new[] { false, true })
        {
            for (int i = 0; i < _levels.Length; i++)
            {
                // A step of 310 leaves 30 between ribbons 280 wide, so the sixth starts at 40 + 5
                // * 310 = 1590.
                var ribbon = UiKit
                    .Box(screen, _levels[i])
                    .At(UiAnchor.TopLeft, 40f + i * 310f, isReversed ? -560f : -80f, 280f, 400f)
                    .SceneObject.AddComponent<TrackRibbon>();
                // The colours are set before Show, which can then draw with them.
                ribbon._startColor = UiStyle.Accent;
                ribbon._directionColor = UiStyle.Gold;
                ribbon.Show(_levels[i], new KivoRace(i) { MarkerTimes = [0f], ReverseTrack = isReversed });
            }
        }
    }
}
