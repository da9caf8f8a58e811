using System.Security.Cryptography;
using Zorvik.Security;

namespace Zorvik.Tests.Storage;

public sealed class CryptoTests : StorageTest
{
    [Fact]
    public void EncryptedDataIsDecrypted()
    {
        SharedRandom.Seed(5);
        SharedRandom.State before = SharedRandom.Current;
        foreach ((int length, int expected) in new[] { (0, 16), (15, 16), (16, 32) })
        {
            byte[] data = new byte[length];
            Random.Shared.NextBytes(data);
            byte[] enciphered = Crypto.Encrypt(data);
            Assert.Equal(expected, enciphered.Length);
            Assert.Equal(enciphered, Crypto.Encrypt(data));
            Assert.Equal(data, Crypto.Decrypt(enciphered));
        }
        Assert.Equal(before, SharedRandom.Current);
        Assert.ThrowsAny<CryptographicException>(() => Crypto.Decrypt([1, 2, 3]));
    }

    [Fact]
    public void HashesAreComparedIgnoringCase()
    {
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", Crypto.GetMD5Hash("abc"));
        Assert.True(Crypto.ValidateMD5Hash("abc", "900150983CD24FB0D6963F7D28E17F72"));
        Assert.StartsWith("ddaf35a193617aba", Crypto.GetSHA512Hash("abc"));
        Assert.False(Crypto.ValidateSHA512Hash("abd", Crypto.GetSHA512Hash("abc")));
    }
}
