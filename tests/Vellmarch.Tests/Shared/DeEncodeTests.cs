using System.Text;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Tests.Shared;

public class DeEncodeTests
{
    [Theory]
    [InlineData("Lantern", "AAAA", false)]
    [InlineData("ünï ★ 確定", "q7=;Zb", false)]
    [InlineData("a longer text, a longer text, a longer text", "k3Y/+9", true)]
    [InlineData("", "abc", true)]
    public void What_is_scrambled_can_be_read_again(string text, string key, bool packed) =>
        Assert.Equal(text, DeEncode.DecryptFast(DeEncode.EncryptFast(text, key, packed), key, packed));

    [Fact]
    public void Each_letter_of_the_key_turns_two_bytes()
    {
        Assert.Equal(Convert.ToBase64String(Encoding.UTF8.GetBytes("plain")), DeEncode.EncryptFast("plain", "AAA", false));
        // 'K' is 10: two bits for the first byte, one for the second. A letter outside the alphabet counts as seven and seven.
        Assert.Equal([2, 1, 7, 7, 2, 1], Enumerable.Range(0, 6).Select(i => DeEncode.GetHalfBase64("K=", i)));
        Assert.Equal([0, 0, 2, 1, 7, 7, 0], Enumerable.Range(0, 7).Select(i => DeEncode.GetHalfBase64("AK;", i)));
        Assert.DoesNotContain(DeEncode.EncryptFastForConfigFileName("4.2.2tactics", "zZ9/+k", false), letter => "+/=".Contains(letter));
    }

    [Fact]
    public void The_text_cipher_answers_nothing_for_a_wrong_key()
    {
        string key = new('1', 32), vector = new('2', 16);
        string cipher = DeEncode.EncryptString("the mill at dusk", key, vector)!;
        Assert.Equal("the mill at dusk", DeEncode.Decrypt(cipher, key, vector));
        Assert.NotEqual("the mill at dusk", DeEncode.Decrypt(cipher, new string('3', 32), vector));
        Assert.Null(DeEncode.Decrypt("not base 64!", key, vector));
        Assert.Null(DeEncode.EncryptString("x", "short", vector));
    }

    [Fact]
    public void Digests_are_the_standard_ones()
    {
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", DeEncode.GetMd5Hash("abc"));
        Assert.True(DeEncode.VerifyMd5Hash("abc", "900150983CD24FB0D6963F7D28E17F72"));
        Assert.Equal(0xCBF43926u, DeEncode.GetCRC32Hash("123456789"u8.ToArray()));
        Assert.Equal(0u, DeEncode.GetCRC32Hash([]));
    }

    [Fact]
    public void A_small_message_cannot_unpack_to_a_huge_one()
    {
        byte[] packed = DeEncode.Compress(new byte[1_000_000]);
        Assert.Equal(1_000_000, DeEncode.Decompress(packed, 1_000_000).Length);
        Assert.Throws<InvalidDataException>(() => DeEncode.Decompress(packed, 999_999));
    }
}
