/*
 * Lets the game's own debug tool list the currency symbols, then rearranges its label into a grid
 * that fits on the screen.
 */
namespace Zorvik.Visual;

internal sealed class CurrencySigns : UiScene
{
    /// <summary>
    /// Symbols per row; 16 lines of text, for example, become rows of 7, 7 and 2.
    /// </summary>
    private const int Columns = 7;

    public override string Shows => "every currency symbol, to find those that are missing from the font";
    public override bool NeedsContent => true;

    public override void Build()
    {
        Canvas screen = AddScreen();
        screen.SceneObject.AddComponent<TextIconTester>();
        var tool = screen.SceneObject.AddComponent<DebugCurrency>();
        tool.TestAllFontCurrencies();
        Label label = tool.Shown!.GetComponentInChildren<Label>()!;
        // A single column wouldn't fit on the screen.
        label.Text = string.Join('\n', label.Text.Split('\n').Chunk(Columns).Select(static row => string.Join("        ", row)));
        label.FontSize = 19f;
        label.Alignment = UiAnchor.MiddleCenter;
    }
}
