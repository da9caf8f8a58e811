namespace Zorvik.Vehicle;

/// <summary>Reads ghosts, including older ones, which were stored with another namespace.</summary>
internal sealed class GhostSerializer() : DtdSerializer(new GhostBinder())
{
    private sealed class GhostBinder : DtdReflectionBinder
    {
        public override Type? GetBindTypeByFullName(DtdType type) =>
            type is { Name: nameof(Ghost), NameSpace: $"{nameof(Zorvik)}.{nameof(Vehicle)}" } ? typeof(Ghost) : base.GetBindTypeByFullName(type);
    }
}
