using System.Buffers;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Engine;

/// <summary>A JSON file for data that can't be recreated. A digest reveals damage, and a copy then replaces the damaged file.</summary>
internal sealed class ChecksummedFile(string path)
{
    private const int DigestLength = 2 * SHA256.HashSizeInBytes;

    private static readonly byte[] _digestPrefix = Encoding.ASCII.GetBytes("{\"Check\":\"");
    private static readonly SearchValues<byte> _digits = SearchValues.Create("0123456789ABCDEF"u8);

    private enum Condition
    {
        Missing,
        Unreadable,
        Damaged,

        /// <summary>The file has no digest, because the player or an older version of the game has written it.</summary>
        Unchecked,
        Sound,
    }

    /// <summary>Whether the file exists but couldn't be opened, and the copy wasn't usable either.</summary>
    public bool IsInaccessible { get; private set; }

    /// <summary>Whether the file was damaged at the last read, and its copy wasn't usable.</summary>
    public bool IsLost { get; private set; }

    private string CopyPath => $"{path}.copy";

    /// <summary>Reads the file, or its copy if the file isn't usable. Returns null if the copy isn't usable either.</summary>
    /// <param name="parse">Returns null or throws a <see cref="JsonException"/> for invalid content.</param>
    public T? Read<T>(Func<byte[], T?> parse)
        where T : class
    {
        (Condition condition, byte[] content, T? value) = Read(path, parse);
        (Condition copyCondition, byte[] copy, T? copied) = Read(CopyPath, parse);
        if (condition == Condition.Sound)
        {
            if (!content.AsSpan().SequenceEqual(copy))
                TryWrite(CopyPath, content);
            return value;
        }
        // True if the player or an older version of the game has written the file after the copy was made.
        bool isNewer = condition == Condition.Unchecked && File.GetLastWriteTimeUtc(path) > File.GetLastWriteTimeUtc(CopyPath);
        if (copyCondition == Condition.Sound && !isNewer)
        {
            Log.Warning($"{Path.GetFileName(path)} isn't usable; its copy is used instead");
            if (condition is Condition.Damaged or Condition.Unchecked)
                SafeFile.TrySetAside(path, "not as it was written");
            if (condition != Condition.Unreadable)
                TryWrite(path, copy);
            return copied;
        }
        IsInaccessible = condition == Condition.Unreadable;
        IsLost = condition == Condition.Damaged;
        // Don't log the parser's message, because it could quote a secret.
        if (IsLost)
            SafeFile.TrySetAside(path, "not readable as JSON");
        if (condition == Condition.Unchecked)
            TryWrite(path, AddDigest(content));
        return value;
    }

    /// <summary>Writes the file and its copy. Throws if this isn't possible, for example because the disk is full.</summary>
    public void Write(byte[] json)
    {
        if (IsInaccessible)
            throw new IOException("the existing file can't be read and isn't overwritten");
        byte[] content = AddDigest(json);
        SafeFile.Write(path, content, onlyForOwner: true);
        SafeFile.Write(CopyPath, content, onlyForOwner: true);
    }

    /// <summary>Tries to open the file, and throws if that still fails.</summary>
    public void ThrowIfInaccessible() => File.OpenRead(path).Dispose();

    private static byte[] AddDigest(byte[] json)
    {
        ReadOnlySpan<byte> members = json.AsSpan(json.AsSpan().IndexOf((byte)'{') + 1);
        byte[] rest = [.. members.TrimStart(" \t\r\n"u8) is [(byte)'}', ..] ? "\""u8 : "\","u8, .. members];
        return [.. _digestPrefix, .. DigestOf(rest), .. rest];
    }

    private static byte[] DigestOf(ReadOnlySpan<byte> rest) => Encoding.ASCII.GetBytes(Convert.ToHexString(SHA256.HashData(rest)));

    private static (Condition, byte[] Content, T? Value) Read<T>(string file, Func<byte[], T?> parse)
        where T : class
    {
        if (!File.Exists(file))
            return (Condition.Missing, [], null);
        byte[] content = [];
        try
        {
            content = File.ReadAllBytes(file);
            // If the prefix is damaged, the hexadecimal digits after it still show that the file has a digest.
            bool isChecked =
                content.Length > _digestPrefix.Length + DigestLength
                && (
                    content.AsSpan().StartsWith(_digestPrefix)
                    || content.AsSpan(_digestPrefix.Length, DigestLength).IndexOfAnyExcept(_digits) < 0
                );
            if (isChecked && !HasCorrectDigest(content))
                return (Condition.Damaged, content, null);
            T? value = parse(content);
            if (value is null)
                return (Condition.Damaged, content, null);
            return (isChecked ? Condition.Sound : Condition.Unchecked, content, value);
        }
        catch (JsonException)
        {
            return (Condition.Damaged, content, null);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{Path.GetFileName(file)} can't be read: {error.Message}", error);
            return (Condition.Unreadable, content, null);
        }
    }

    private static bool HasCorrectDigest(byte[] content)
    {
        ReadOnlySpan<byte> digest = content.AsSpan(_digestPrefix.Length, DigestLength);
        return digest.SequenceEqual(DigestOf(content.AsSpan(_digestPrefix.Length + DigestLength)));
    }

    /// <summary>Writes a file. A failure is only logged, because the next change writes the file again.</summary>
    private static void TryWrite(string file, byte[] content)
    {
        try
        {
            SafeFile.Write(file, content, onlyForOwner: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{Path.GetFileName(file)} can't be written: {error.Message}", error);
        }
    }
}
