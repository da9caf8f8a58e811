namespace Zorvik.Serialization
{
    /// <summary>Stores a field that isn't public.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public class DtdSerializeField : Attribute;

    /// <summary>A field for editors: left out of what a build stores, unless the build has the in-game editor.</summary>
    public sealed class DtdEditorSerializeField : DtdSerializeField;

    /// <summary>A field for editors: left out of what any build stores.</summary>
    public sealed class DtdEditorSerializeFieldNotInBuild : DtdSerializeField;

    /// <summary>Leaves a field out when writing. Older data that holds it is still read.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class DontWrite : Attribute;

    /// <summary>Skips a field's stored value.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class DontRead : Attribute;

    /// <summary>Says where a class used to live. Stored data binds by the names in it alone.</summary>
    [AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum)]
    public sealed class DtdPreviousNameSpace(string name) : Attribute
    {
        public string Name { get; } = name;
    }
}

namespace Zorvik.Common
{
    /// <summary>Says what a field used to be called. Stored data binds by the names in it alone.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class DtdFormerlySerializedAs(string name) : Attribute
    {
        public string Name { get; } = name;
    }

    /// <summary>The module name under which a type is stored, in place of the module that holds it.</summary>
    [AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum | AttributeTargets.Interface, Inherited = false)]
    public sealed class SourceAssembly(string name) : Attribute
    {
        public string Name { get; } = name;
    }
}
