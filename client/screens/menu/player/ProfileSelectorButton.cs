using System.Globalization;
using Zorvik.Kivo.Catalogs;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A button that selects a value of the player's profile, such as a flag or a race number.</summary>
public abstract class ProfileSelectorButton : Component
{
    [Authored]
    internal PlayerProfilePanel _playerProfilePanel = null!;

    [Authored]
    internal Sprite? _selectedFrameSprite;

    [Authored]
    internal Color _selectedColor = Color.White;

    private Image? _frameImage;
    private Color _basicColor;

    protected PlayerProfilePanel Owner => _playerProfilePanel;

    // Bound to the button.
    public abstract void OnClick();

    protected void FindFrame()
    {
        _frameImage = GetComponent<Image>()!;
        _basicColor = _frameImage.Color;
    }

    protected void ShowSelected(bool isSelected)
    {
        _frameImage!.OverrideSprite = isSelected ? _selectedFrameSprite : null;
        _frameImage.Color = isSelected ? _selectedColor : _basicColor;
    }
}

public sealed class PlayerNumberSelectorButton : ProfileSelectorButton
{
    [Authored]
    internal Label _numberText = null!;

    public int Number { get; private set; }

    public void Init(int number)
    {
        FindFrame();
        Number = number;
        _numberText.Text = number.ToString(CultureInfo.InvariantCulture);
    }

    public void SetAsSelected(int number) => ShowSelected(number == Number);

    public override void OnClick()
    {
        Owner.PlayerNumberSelector.SetPlayerNumber(Number);
        Owner.DisableSelectors(openLastTab: true);
    }
}

public sealed class HelmetSelectorButton : ProfileSelectorButton
{
    /// <summary>Shown until the picture is loaded.</summary>
    [Authored]
    internal SceneObject _loaderImage = null!;

    [Authored]
    internal Image _helmetImage = null!;

    private KivoHelmet _helmet = null!;
    private bool _isActive;

    public int HelmetID { get; private set; }

    public void Init(KivoHelmet helmet)
    {
        FindFrame();
        _helmet = helmet;
        HelmetID = helmet.UniqueID;
    }

    public void Load()
    {
        if (_isActive)
            return;
        _loaderImage.SetActive(true);
        UIHelpers.LoadImage(
            _helmet.SpritePath ?? "",
            _helmetImage,
            _ =>
            {
                _isActive = true;
                _loaderImage.SetActive(false);
            },
            typeof(HelmetSelectorButton),
            PriorityLoad.Low
        );
    }

    public void SetAsSelected(int helmetUID) => ShowSelected(helmetUID == HelmetID);

    public override void OnClick()
    {
        if (!_isActive)
            return;
        Owner.HelmetSelector.SetSelectedHelmetID(HelmetID);
        Owner.DisableSelectors(openLastTab: true);
    }
}

public sealed class FlagSelectorButton : ProfileSelectorButton
{
    /// <inheritdoc cref="HelmetSelectorButton._loaderImage"/>
    [Authored]
    internal SceneObject _loaderImage = null!;

    [Authored]
    internal Image _flagImage = null!;

    private string _path = "";
    private bool _isActive;

    public string CountryCode { get; private set; } = "";
    public bool IsLoaded => _isActive;

    public void Init(ResourceFlag flag)
    {
        FindFrame();
        CountryCode = flag.CountryCode;
        _path = flag.Path;
    }

    public void Load()
    {
        if (_isActive)
            return;
        _loaderImage.SetActive(true);
        UIHelpers.LoadImage(
            _path,
            _flagImage,
            _ =>
            {
                _isActive = true;
                _loaderImage.SetActive(false);
            },
            typeof(FlagSelectorButton),
            PriorityLoad.Low
        );
    }

    public void SetAsSelected(string countryCode) => ShowSelected(countryCode == CountryCode);

    public override void OnClick()
    {
        if (!_isActive)
            return;
        Owner.FlagSelector.SetSelectedCountryCode(CountryCode);
        Owner.DisableSelectors(openLastTab: true);
    }
}
