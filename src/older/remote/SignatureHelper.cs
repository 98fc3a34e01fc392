using System.Security.Cryptography;
using System.Text;

namespace Kelvo.ToolKit.Remote;

public static class SignatureHelper
{
    /// <summary>The signature is an HMAC-SHA256, written as Base64.</summary>
    public static string Sign(byte[] key, string stringToSign) =>
        Convert.ToBase64String(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(stringToSign)));
}
