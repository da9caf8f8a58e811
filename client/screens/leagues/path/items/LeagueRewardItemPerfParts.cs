using System.Globalization;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The parts that can be found from this league on, in a row that scrolls back and forth.</summary>
public sealed class LeagueRewardItemPerfParts : LeagueRewardItem
{
    /// <summary>Number of parts that fit without scrolling.</summary>
    private const int MaxStaticParts = 3;

    [Authored]
    internal ScrollBar _scrollBar = null!;

    [Authored]
    internal UiRect _perfPartElementsRoot = null!;

    [Authored]
    internal LeagueRewardItemPerfPartElement _perfPartElementsModel = null!;

    /// <summary>Scroll cycles per second for a single part. More parts take proportionally longer.</summary>
    [Authored]
    internal float _animationSpeed = 1f;

    /// <summary>Range of the scroll position. Values below 0 and above 1 make the row pause at its ends.</summary>
    [Authored]
    internal Vector2 _animationMinMax = new(-0.2f, 1.2f);

    /// <summary>Its text contains the placeholder "%%count%%".</summary>
    [Authored]
    internal LocalizedRichText _titleLocalized = null!;

    private readonly List<LeagueRewardItemPerfPartElement> _partElements = [];
    private bool _isRunning;
    private float _animationRatio;

    public void AddPerfPart(string partPath)
    {
        if (_perfPartElementsModel == null)
        {
            Logger.LogError(nameof(LeagueRewardItemPerfParts), "The template of a part is missing");
            Logger.LogWarning(nameof(LeagueRewardItemPerfParts), $"[{Name}] Perf part not added, abort initialization");
            return;
        }
        LeagueRewardItemPerfPartElement element = EngineObject.Clone(_perfPartElementsModel, _perfPartElementsRoot);
        element.SceneObject.SetActive(true);
        element.Initialize();
        AssetLoader?.LoadPartIcon(partPath, element.OnPartImageLoaded);
        _partElements.Add(element);
    }

    public void StopAnimation() => _isRunning = false;

    protected override void OnEnable()
    {
        _isRunning = _partElements.Count > MaxStaticParts;
        _titleLocalized.AddReplacementString("%%count%%", _partElements.Count.ToString(CultureInfo.InvariantCulture));
    }

    protected override void OnDisable() => StopAnimation();

    protected override void OnFrame()
    {
        if (!_isRunning)
            return;
        double turns = Clock.GameTime * _animationSpeed / _partElements.Count;
        _animationRatio = Maths.Lerp(
            _animationMinMax.X,
            _animationMinMax.Y,
            (float)(Math.Sin(turns * 2.0 * Math.PI - Math.PI / 2.0) + 1.0) * 0.5f
        );
        _scrollBar.Value = _animationRatio;
    }
}

/// <summary>The picture of a part.</summary>
public sealed class LeagueRewardItemPerfPartElement : Component
{
    [Authored]
    internal Image _perfPartImage = null!;

    private Listeners<Action<LeagueRewardItemPerfPartElement>> _onImageLoaded;

    public event Action<LeagueRewardItemPerfPartElement> OnImageLoaded
    {
        add => _onImageLoaded.Add(value);
        remove => _onImageLoaded.Remove(value);
    }

    public void Initialize() => _perfPartImage.Enabled = false;

    public void OnPartImageLoaded(Sprite? sprite, object? context)
    {
        if (sprite is null)
            return;
        _perfPartImage.Sprite = sprite;
        _perfPartImage.Enabled = true;
        _onImageLoaded.Alive?.Invoke(this);
    }
}
