/*
 * Derives 32 bytes from a password by PBKDF2 with SHA-512, and keeps them with the salt and round
 * count needed to repeat that.
 */
using System.Security.Cryptography;

namespace HoardQuest.Backend.Accounts;

/// <summary>A password that can be checked, but not read.</summary>
internal sealed record PasswordHash(byte[] Salt, byte[] Hash, int Rounds)
{
    private const int CurrentRounds = 100_000;

    public static PasswordHash Of(string password)
    {
        byte[] salt = RandomNumberGenerator.GetBytes(16);
        return new(salt, Derive(password, salt, CurrentRounds), CurrentRounds);
    }

    /// <summary>
    /// Takes the stored Rounds, not CurrentRounds, so that older hashes still match after the
    /// constant changes.
    /// </summary>
    public bool Matches(string password) => CryptographicOperations.FixedTimeEquals(Hash, Derive(password, Salt, Rounds));

    private static byte[] Derive(string password, byte[] salt, int rounds) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, rounds, HashAlgorithmName.SHA512, 32);
}
