/*
 * Keeps a list of scene objects with language codes and activates those that match the selected
 * language. While enabled, the component follows the language manager: `OnEnable` applies the
 * current language and subscribes, `OnDisable` unsubscribes. Arabic labels are converted when
 * their entry is first switched on or off. `Reset` fills the list from children named after the
 * language codes.
 */
namespace Zorvik.Localization;

/// <summary>Shows the object for the current language, such as an image with text, and hides the others.</summary>
public sealed class LocalizedSceneObjectSelector : Component
{
    private const string Arabic = "ara";

    [Authored]
    internal List<LocalizedSceneObject> _localizedSceneObjects = [];

    /// <summary>
    /// Lets a repeated selection return early. It survives disabling, so enabling the component
    /// again with the same language leaves the objects as they are.
    /// </summary>
    private string _currentLanguageCode = "";

    /// <summary>The object for one language.</summary>
    [Storable]
    public sealed class LocalizedSceneObject
    {
        [Authored]
        internal string _languageCode = "";

        [Authored(isOptional: false)]
        internal SceneObject? _go;

        private bool _isInitialized;

        public LocalizedSceneObject() { }

        public LocalizedSceneObject(string languageCode) => _languageCode = languageCode;

        public string LanguageCode => _languageCode;
        public SceneObject? GO
        {
            get => _go;
            set => _go = value;
        }

        public void SetActive(bool active)
        {
            // Returns before the flag is set, so an entry that gets its object later still has its
            // labels converted.
            if (_go == null)
                return;
            if (!_isInitialized)
                Initialize();
            _go.SetActive(active);
        }

        private void Initialize()
        {
            // The conversion must run only once per label: a second pass would treat the joined
            // forms as non-Arabic words and reverse the order of the words again.
            _isInitialized = true;
            if (_languageCode != Arabic)
                return;
            foreach (Label label in _go!.GetComponentsInChildren<Label>(includeInactive: true))
                label.Text = ArabicText.Shape(label.Text);
        }
    }

    public void SelectLanguage(string languageCode)
    {
        if (languageCode == _currentLanguageCode)
            return;
        _currentLanguageCode = languageCode;
        // Hiding everything first keeps an object visible that two entries share. In a single
        // pass, a later entry for another language would hide it again.
        foreach (LocalizedSceneObject entry in _localizedSceneObjects)
            entry.SetActive(false);
        foreach (LocalizedSceneObject entry in _localizedSceneObjects)
        {
            if (entry.LanguageCode != languageCode || entry.GO == null)
                continue;
            entry.SetActive(true);
            // `Reset` finds children by this name.
            entry.GO.Name = languageCode;
        }
    }

    public void OnLanguageChanged(string languageCode) => SelectLanguage(languageCode);

    public LocalizedSceneObject? FindLocalization(string languageCode) =>
        _localizedSceneObjects.Find(entry => entry.LanguageCode == languageCode);

    /// <summary>For content authors: assigns a child object to each language. Creates missing objects.</summary>
    public void Reset()
    {
        foreach (string code in LanguageManager.LANGUAGE_CODES)
        {
            LocalizedSceneObject? entry = FindLocalization(code);
            if (entry is null)
            {
                entry = new LocalizedSceneObject(code);
                _localizedSceneObjects.Add(entry);
            }
            Transform? child = Transform.Find(code);
            // Overwrites the entry's object, so one that was assigned by hand is lost unless it is
            // the child with this name.
            entry.GO = child != null ? child.SceneObject : CreateChild(code);
        }
    }

    protected override void OnEnable()
    {
        // Catches up with a language change that happened while the component was disabled and
        // therefore not subscribed.
        SelectLanguage(LanguageManager.Instance.SelectedLanguageCode);
        LanguageManager.Instance.LanguageChangedEvent += OnLanguageChanged;
    }

    protected override void OnDisable()
    {
        if (LanguageManager.HasInstance)
            LanguageManager.Instance.LanguageChangedEvent -= OnLanguageChanged;
    }

    private SceneObject CreateChild(string name)
    {
        var child = new SceneObject(name, typeof(UiRect));
        child.Transform.SetParent(Transform, keepWorldPlace: false);
        ((UiRect)child.Transform).Stretch();
        return child;
    }
}
