/*
 * Presents one car model as a button with name, blazon and class colour, and passes a click on
 * with that model. Show fills in whichever of the optional widgets are assigned; OnDestroy unlinks
 * the button and gives the blazon back to the ResourceManager.
 */
using Vehicle;

/// <summary>A selectable car, on a background in the colour of its class.</summary>
public sealed class StudioCarPickUICarItem : Component
{
    /// <summary>The colour of each class. Classic cars have none.</summary>
    public static readonly IReadOnlyDictionary<Class, Color> ColorsByClass = new Dictionary<Class, Color>
    {
        [Class.A] = new(0.29f, 0.7f, 0.83f),
        [Class.B] = new(0.53f, 0.77f, 0.4f),
        [Class.C] = new(0.93f, 0.49f, 0.14f),
        [Class.D] = new(0.77f, 0.22f, 0.18f),
    };

    [Authored]
    internal Image? _blazonSprite;

    [Authored]
    internal Image? _tintedBackground;

    [Authored]
    internal Label? _carNameText;

    [Authored]
    internal Button? _button;

    [Authored]
    public ModelPickedEvent onCarPicked = new();

    /// <summary>
    /// Kept from Show because OnDestroy has to name the same resource when it disposes of it.
    /// </summary>
    private string _blazonPath = "";

    public ModelDescription? Model { get; private set; }

    public void Show(ModelDescription model)
    {
        Model = model;
        if (_blazonSprite != null && ResourceManager.TryGetInstance is { } resources)
        {
            _blazonPath = ActorHelper.RetrieveBlazonPath(model.GameplayDescription.SubClass);
            _blazonSprite.Sprite = resources.GetResource<Sprite>(_blazonPath);
        }
        if (_carNameText != null)
            _carNameText.Text = model.Name;
        // A class without an entry in ColorsByClass leaves the background unchanged. Otherwise the
        // tint takes over the background's present alpha, so its transparency survives.
        if (_tintedBackground != null && ColorsByClass.TryGetValue(model.GameplayDescription.Class, out Color tint))
            _tintedBackground.Color = tint.WithAlpha(_tintedBackground.Color.A);
    }

    protected override void OnWake() => _button?.Clicked.AddListener(Pick);

    protected override void OnDestroy()
    {
        if (_button != null)
            _button.Clicked.RemoveListener(Pick);
        Model = null;
        if (_blazonPath.Length > 0)
            ResourceManager.TryGetInstance?.DisposeResource(_blazonPath);
        base.OnDestroy();
    }

    private void Pick()
    {
        // Model is null before Show and after OnDestroy; a click then does nothing.
        if (Model is { } model)
            onCarPicked.Invoke(model);
    }
}
