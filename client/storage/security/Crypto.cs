using System.Security.Cryptography;
using System.Text;
using Zorvik.Localization;

namespace Zorvik.Security;

/// <summary>
/// Hashes texts, and disguises data that developer tools export. Never use the cipher for secrets: its key is derived from the game itself.
/// </summary>
public static class Crypto
{
    // In bits.
    private const int KEY_SIZE = 128;
    private const int BLOCK_SIZE = 128;

    private const int ITERATIONS = 100;

    private const int PasswordLength = 16;
    private const int SaltLength = 64;
    private const int SaltRange = 256;

    private readonly record struct Step(bool IsLanguage, int Character, int Low, int High, int Place);

    // Each step sets one byte of the password. The first 16 steps set all bytes, the last 4 overwrite some of them.
    private static readonly Step[] _steps =
    [
        new(true, 3, 17, 240, 5),
        new(false, 6, 0, 199, 0),
        new(false, 1, 40, 256, 11),
        new(true, 7, 3, 131, 2),
        new(true, 0, 64, 255, 14),
        new(false, 4, 9, 222, 7),
        new(true, 5, 0, 256, 9),
        new(false, 2, 31, 178, 3),
        new(false, 7, 12, 250, 12),
        new(true, 1, 80, 256, 1),
        new(true, 6, 5, 145, 15),
        new(false, 0, 27, 211, 6),
        new(false, 5, 1, 256, 10),
        new(true, 2, 50, 233, 4),
        new(true, 4, 0, 127, 13),
        new(false, 3, 99, 254, 8),
        new(true, 6, 21, 190, 0),
        new(false, 1, 7, 243, 9),
        new(false, 7, 0, 160, 5),
        new(true, 3, 33, 256, 12),
    ];

    public static byte[] Encrypt(byte[] data)
    {
        using Aes aes = CreateAESAlgorithm();
        return aes.EncryptCbc(data, aes.IV);
    }

    /// <summary>Decrypts data. Usually throws if the data wasn't encrypted by this class.</summary>
    public static byte[] Decrypt(byte[] encryptedData)
    {
        using Aes aes = CreateAESAlgorithm();
        return aes.DecryptCbc(encryptedData, aes.IV);
    }

    // Hashes of the text's UTF-8 bytes, as lower-case hexadecimal digits.

    public static string GetMD5Hash(string input) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(input)));

    public static string GetSHA512Hash(string input) => Convert.ToHexStringLower(SHA512.HashData(Encoding.UTF8.GetBytes(input)));

    public static bool ValidateMD5Hash(string input, string hash) => GetMD5Hash(input).Equals(hash, StringComparison.OrdinalIgnoreCase);

    public static bool ValidateSHA512Hash(string input, string hash) =>
        GetSHA512Hash(input).Equals(hash, StringComparison.OrdinalIgnoreCase);

    /// <summary>Creates the cipher. The first half of the derived bytes is the key, the second half is the initialisation vector.</summary>
    private static Aes CreateAESAlgorithm()
    {
        byte[] derived = Rfc2898DeriveBytes.Pbkdf2(
            GetSomeFunk(),
            CaManqueDeSel(),
            ITERATIONS,
            HashAlgorithmName.SHA1,
            (KEY_SIZE + BLOCK_SIZE) / 8
        );
        var aes = Aes.Create();
        aes.KeySize = KEY_SIZE;
        aes.Key = derived[..(KEY_SIZE / 8)];
        aes.IV = derived[(KEY_SIZE / 8)..];
        return aes;
    }

    /// <summary>Returns the password, built from two separate texts.</summary>
    private static byte[] GetSomeFunk()
    {
        byte[] password = new byte[PasswordLength];
        string language = LanguageManager.Identifier;
        foreach (Step step in _steps)
        {
            char seed = (step.IsLanguage ? language : MarshallingTools.Identifier)[step.Character];
            password[step.Place] = (byte)new Random(seed).Next(step.Low, step.High);
        }
        return password;
    }

    private static byte[] CaManqueDeSel()
    {
        var random = new Random(MarshallingTools.Identifier[2]);
        byte[] salt = new byte[SaltLength];
        for (int i = 0; i < SaltLength; i++)
            salt[i] = (byte)random.Next(SaltRange);
        return salt;
    }
}
