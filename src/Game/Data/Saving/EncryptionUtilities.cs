using System.Security.Cryptography;
using System.Text;

namespace Lumora.Data;

public static class EncryptionUtilities
{
    /// <summary>Names the save files. It protects nothing.</summary>
    public static string GetMD5Hash(string initialString) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(initialString)));
}
