using System.Security.Cryptography;
using System.Text;

namespace Vellmarch.Art.Baking;

/// <summary>Short hashes of texts and files.</summary>
internal static class Digests
{
    public static string Of(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));
}
