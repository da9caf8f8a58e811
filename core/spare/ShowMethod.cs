namespace Zorvik.Common;

/// <summary>Marks a method that tools offer as a command.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ShowMethod : Attribute;

/// <summary>Marks members that tools show only when debugging.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class ShowInDebug : Attribute;
