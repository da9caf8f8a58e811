using Zorvik.Graphics;

namespace Zorvik.Rendering
{
    /// <summary>An alternative appearance of a level, and the number that selects it.</summary>
    [Storable]
    public sealed class RenderSettingsOption
    {
        [Authored]
        internal int _optionIndex;

        [Authored(isOptional: false)]
        internal SceneObject? _renderSettingsContainerTemplate;

        public int OptionIndex
        {
            get => _optionIndex;
            set => _optionIndex = value;
        }

        public SceneObject? RenderSettingsContainerTemplate
        {
            get => _renderSettingsContainerTemplate.Alive;
            set => _renderSettingsContainerTemplate = value;
        }
    }

    /// <summary>Applies the appearance that was selected before the level was loaded. The sun keeps its direction.</summary>
    public class RenderSettingsSelector : Component
    {
        private const int KeepDefault = -1;

        private static int _selectedRenderSettingsOption = KeepDefault;

        [Authored]
        internal SceneObject? _defaultRenderSettings;

        [Authored(isOptional: false)]
        internal List<RenderSettingsOption>? _renderSettingsOptions = [];

        /// <summary>Whether the level's own lighting will be replaced.</summary>
        public bool IsLookSelected =>
            _renderSettingsOptions?.Exists(static option => option?.OptionIndex == _selectedRenderSettingsOption) == true;

        /// <summary>Selects an option for all levels that are loaded from now on.</summary>
        public static void SetSelectedRenderSettingsOption(int option) => _selectedRenderSettingsOption = option;

        public static void ResetSelectedRenderSettingsOption() => _selectedRenderSettingsOption = KeepDefault;

        public RenderSettingsOption? GetRenderSettingsOptionToUse()
        {
            if (_renderSettingsOptions is null)
            {
                LogError("Render settings options are null ");
                return null;
            }
            foreach (RenderSettingsOption? option in _renderSettingsOptions)
                if (option is not null && option.OptionIndex == _selectedRenderSettingsOption)
                    return option;
            LogError($"No render settings option matching option {_selectedRenderSettingsOption} found");
            return null;
        }

        protected override void OnWake()
        {
            if (_selectedRenderSettingsOption == KeepDefault)
            {
                Logger.Log(GetType().Name, "Keeping default render settings as none is selected");
                return;
            }
            if (GetRenderSettingsOptionToUse()?.RenderSettingsContainerTemplate is not { } template)
            {
                LogError("Render settings option or its render settings inside is null");
                return;
            }
            Vector3? sunAngles = null;
            if (_defaultRenderSettings != null)
            {
                sunAngles = _defaultRenderSettings.GetComponentInChildren<Light>()?.Transform.EulerAngles;
                // Destroy takes effect at the end of the frame. Until then, the old settings could override the new ones.
                _defaultRenderSettings.SetActive(false);
                Destroy(_defaultRenderSettings);
            }
            SceneObject look = Clone(template, Transform);
            if (sunAngles is { } angles)
            {
                if (look.GetComponentInChildren<Light>() is { } sun)
                    sun.Transform.EulerAngles = angles;
                if (look.GetComponentInChildren<RenderSettings>() is { } settings)
                    settings.SkydomeRotation = new Vector3(0f, angles.Y, 0f);
            }
            Logger.Log(GetType().Name, $"Spawned render settings option {_selectedRenderSettingsOption}");
        }

        private void LogError(string message) => Logger.LogError(GetType().Name, message);
    }
}

namespace Zorvik.Kivo.Rendering
{
    /// <summary>The type of selector in the game's own circuits.</summary>
    public sealed class KivoRenderSettingsSelector : Zorvik.Rendering.RenderSettingsSelector;
}
