namespace Purchase;

/// <summary>Thrown by what this game no longer sells in that way.</summary>
public sealed class PurchaseKivoReworkException : Exception;
