using System.Security.Cryptography;
using System.Text;

namespace Lumora.Data;

public static class EncryptionUtilities
{
    /// <summary>Returns the MD5 hash that names a save file. It serves as a name only, not for protection.</summary>
    public static string GetMD5Hash(string initialString) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(initialString)));
}
