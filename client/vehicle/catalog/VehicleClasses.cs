namespace Vehicle;

/// <summary>Performance class of a car.</summary>
public enum Class : byte
{
    A = 0,
    B = 1,
    C = 2,
    D = 3,
    Classics = 10,
}

/// <summary>Performance of a car within its class.</summary>
public enum SubClass : byte
{
    A1 = 10,
    A2 = 14,
    A3 = 18,
    B1 = 40,
    B2 = 44,
    B3 = 48,
    C1 = 70,
    C2 = 74,
    C3 = 78,
    D1 = 100,
    D2 = 104,
    D3 = 108,
    Classics1 = 130,
}
