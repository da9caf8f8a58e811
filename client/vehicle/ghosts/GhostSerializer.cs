namespace Zorvik.Vehicle;

/// <summary>Reads ghosts. In older ones, the class Ghost is in the namespace Zorvik.Vehicle.</summary>
internal sealed class GhostSerializer() : DtdSerializer(new GhostBinder())
{
    private sealed class GhostBinder : DtdReflectionBinder
    {
        public override Type? GetBindTypeByFullName(DtdType type) =>
            type is { Name: nameof(Ghost), NameSpace: $"{nameof(Zorvik)}.{nameof(Vehicle)}" } ? typeof(Ghost) : base.GetBindTypeByFullName(type);
    }
}
