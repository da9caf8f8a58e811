/*
 * Converts a material between its live state and the plain fields that are stored with it.
 * BeforeStore takes a snapshot of the shader's name, the queue, the keywords and the property
 * table; AfterLoad rebuilds the live state from it and then empties the keyword and value arrays.
 * Properties are stored by name, because PropertyId numbers follow the order in which names are
 * first used and can differ between runs.
 */
namespace Engine;

/// <summary>One value of a stored material.</summary>
[Storable]
internal struct StoredMaterialValue
{
    [Authored]
    public string Name;

    [Authored]
    public PropertyKind Kind;

    [Authored]
    public Vector4 Vector;

    [Authored]
    public Texture? Texture;

    [Authored]
    public float[]? Numbers;
}

public sealed partial class Material : IBeforeStore, IAfterLoad
{
    [Authored]
    internal string _storedShader = "";

    [Authored]
    internal int _storedQueue = -1;

    [Authored]
    internal string[] _storedKeywords = [];

    [Authored]
    internal StoredMaterialValue[] _storedValues = [];

    void IBeforeStore.BeforeStore()
    {
        _storedShader = _shader.Name;
        // Takes the field and not the Queue property, so -1 stays -1 and the loaded material still
        // follows its shader's queue.
        _storedQueue = _queue;
        _storedKeywords = Keywords.ToArray();
        _storedValues = new StoredMaterialValue[_values.Count];
        for (int i = 0; i < _storedValues.Length; i++)
        {
            PropertyValue value = _values.Values[i];
            _storedValues[i] = new StoredMaterialValue
            {
                Name = ((PropertyId)_values.Ids[i]).Name,
                Kind = value.Kind,
                Vector = value.Vector,
                Texture = value.Texture,
                Numbers = value.Reference as float[],
            };
        }
    }

    void IAfterLoad.AfterLoad()
    {
        Shader? shader = Shader.Find(_storedShader);
        if (shader == null)
            Log.Error($"The material {Name} uses the shader {_storedShader}, which doesn't exist", this);
        Shader = shader!;
        _queue = _storedQueue;
        Keywords.Clear();
        foreach (string keyword in _storedKeywords)
            Keywords[keyword] = true;
        _values.Clear();
        foreach (StoredMaterialValue stored in _storedValues)
        {
            // Set copies the numbers into an array of the table, so the stored arrays can be
            // dropped below.
            _values.Set(
                (PropertyId)stored.Name,
                new PropertyValue
                {
                    Kind = stored.Kind,
                    Vector = stored.Vector,
                    Reference = (object?)stored.Texture ?? stored.Numbers,
                }
            );
        }
        _storedKeywords = [];
        _storedValues = [];
    }
}
