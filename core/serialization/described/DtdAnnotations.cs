namespace Zorvik.Serialization
{
    /// <summary>Stores a field that isn't public.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public class DtdSerializeField : Attribute;

    /// <summary>A field for editors: omitted from the data of a build, unless the build has the in-game editor.</summary>
    public sealed class DtdEditorSerializeField : DtdSerializeField;

    /// <summary>A field for editors: omitted from the data of every build.</summary>
    public sealed class DtdEditorSerializeFieldNotInBuild : DtdSerializeField;

    /// <summary>Omits a field when writing. Older data that contains it is still read.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class DontWrite : Attribute;

    /// <summary>Skips a field's stored value when reading.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class DontRead : Attribute;

    /// <summary>The former namespace of a class, as a note for developers. Nothing reads this attribute.</summary>
    [AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum)]
    public sealed class DtdPreviousNameSpace(string name) : Attribute
    {
        public string Name { get; } = name;
    }
}

namespace Zorvik.Common
{
    /// <summary>The former name of a field, as a note for developers. Nothing reads this attribute.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class DtdFormerlySerializedAs(string name) : Attribute
    {
        public string Name { get; } = name;
    }

    /// <summary>Stores a type, or all types of an assembly, with this assembly name instead of the actual one.</summary>
    [AttributeUsage(
        AttributeTargets.Assembly | AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum | AttributeTargets.Interface,
        Inherited = false
    )]
    public sealed class SourceAssembly(string name) : Attribute
    {
        public string Name { get; } = name;
    }
}
