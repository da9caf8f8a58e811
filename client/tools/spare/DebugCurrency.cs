/*
 * Builds a canvas with a label on demand and writes one line per entry of
 * FormatHelper.TextIconByRealCurrency into it, until OnFrame destroys the canvas in a frame where
 * a GameManager exists.
 */
using System.Text;
using Zorvik.Common;

/// <summary>Shows the symbols of all currencies, to find symbols that are missing from the font.</summary>
public sealed class DebugCurrency : Component
{
    private const int MaxMoney = 99;

    private Canvas? _testCurrenciesCanvas;

    public Canvas? Shown => _testCurrenciesCanvas.Alive;

    public void TestAllFontCurrencies()
    {
        if (_testCurrenciesCanvas == null)
            _testCurrenciesCanvas = new SceneObject("Canvas") { Layer = Layers.Ui }.AddComponent<Canvas>();
        // A repeated call finds the label made earlier and only replaces its text.
        if (_testCurrenciesCanvas.GetComponentInChildren<Label>() is not { } label)
        {
            UiRect place = DeveloperOverlay.Add(_testCurrenciesCanvas.Transform, "Test Currency");
            place.Stretch();
            label = place.SceneObject.AddComponent<Label>();
        }
        var text = new StringBuilder();
        // Next excludes its upper bound, so the amounts run from 0 to 98.
        foreach ((string code, string icon) in FormatHelper.TextIconByRealCurrency)
            text.Append($"[{code}] {Random.Shared.Next(MaxMoney)} {icon}\n");
        label.Text = text.ToString();
    }

    protected override void OnFrame()
    {
        if (Shown is not { } shown || !GameManager.HasInstance)
            return;
        Destroy(shown.SceneObject);
        // With the field cleared, the next call builds a new canvas.
        _testCurrenciesCanvas = null;
    }
}
