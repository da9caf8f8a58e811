/*
 * Turns a component's hosted object into bytes and back, with engine objects kept out of the byte
 * stream. For each type, the binder chooses between its own engine-object handlers and those of
 * the base class. Its handlers put a 32-bit index in the stream, and the object itself goes into
 * the component's EngineObjects. The bytes are therefore readable only together with the list that
 * was filled while writing them, in the same order.
 */
using BinaryReader = Zorvik.Serialization.BinaryReader;
using BinaryWriter = Zorvik.Serialization.BinaryWriter;

// References to engine objects are stored as indices into the component's list.
public sealed partial class ExtendedComponent
{
    public sealed class EngineDtdSerializer(ExtendedComponent component) : DtdSerializer(new EngineDtdBinder())
    {
        private readonly ExtendedComponent _component = component;

        public ExtendedComponent Component => _component;
    }

    public sealed class EngineDtdBinder : DtdReflectionBinder
    {
        /// <summary>
        /// The cast ties this binder to an EngineDtdSerializer; under another serializer it throws.
        /// </summary>
        private List<EngineObject?> EngineObjects => ((EngineDtdSerializer)Serializer).Component.EngineObjects;

        public override DtdWriteInstance GetReferenceWriter(DtdType type) =>
            IsEngineObject(type) ? WriteEngineReference : base.GetReferenceWriter(type);

        public override DtdReadInstance GetReferenceReader(DtdType type) =>
            IsEngineObject(type) ? ReadEngineReference : base.GetReferenceReader(type);

        public override DtdSkipInstance GetReferenceSkiper(DtdType type) =>
            IsEngineObject(type) ? SkipEngineReference : base.GetReferenceSkiper(type);

        /// <summary>
        /// Suppresses the base class's error for types that are missing from <see cref="DtdTypeRegistry"/>. Objects of these types are stored, but
        /// can't be loaded again.
        /// </summary>
        public override void CheckComposeTypeName(DtdType type) { }

        public void WriteEngineReference(BinaryWriter writer, DtdType type, object? data)
        {
            var engineObject = (EngineObject?)data;
            // Each distinct object gets one entry, and so does null. Starting from an empty list,
            // writing A, null, A stores 0, 1, 0 and leaves the list as A, null.
            int index = EngineObjects.IndexOf(engineObject);
            if (index < 0)
            {
                index = EngineObjects.Count;
                EngineObjects.Add(engineObject);
            }
            writer.Write(index);
        }

        public void ReadEngineReference(BinaryReader reader, DtdType type, ref object? data) => data = EngineObjects[reader.ReadInt32()];

        /// <summary>
        /// Reads the index only to move past its four bytes, matching what the writer wrote.
        /// </summary>
        public void SkipEngineReference(BinaryReader reader, DtdType type) => reader.ReadInt32();

        private static bool IsEngineObject(DtdType type) => type.BindData?.IsAssignableTo(typeof(EngineObject)) == true;
    }
}
