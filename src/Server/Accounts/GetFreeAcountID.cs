using System.Security.Cryptography;
using System.Text;
using System.Threading.RateLimiting;
using Vellmarch.Server.Storage;

namespace Vellmarch.Server.Accounts;

/// <summary>A device that did not get the answer repeats the request, perhaps in a new session, and gets the same account.</summary>
public sealed class GetFreeAcountID(Requests.GetFreeAcountID asked) : Command
{
    /// <summary>The account that was made for a secret, or moved to it. The record is found by the secret's digest.</summary>
    public sealed class MadeAccount
    {
        public string id = "";

        public static string KeyOf(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

        /// <summary>The account that has come to the device with this secret, however long ago; null if there is none.</summary>
        public static string? Find(Work work, string secret) =>
            work.Find<MadeAccount>(KeyOf(secret)) is { } made && AccountBook.Opens(work, made.id, secret) ? made.id : null;

        /// <summary>Notes the secret's account. Such records stay long, so that nobody may cause many.</summary>
        /// <param name="tooMany">The word of the refusal.</param>
        public static void Note(Call call, string secret, string account, string tooMany = "error_TooManyNew")
        {
            using RateLimitLease place = call.Server.Limits.NewAccounts.AttemptAcquire(call.Session.Source);
            Refusal.Unless(place.IsAcquired, tooMany);
            call.Work.Get<MadeAccount>(KeyOf(secret)).id = account;
        }
    }

    public override bool IsForAnybody => true;

    public override object Run(Call call)
    {
        if (MadeAccount.Find(call.Work, asked.deviceID) is { } own)
            return new Requests.GetFreeAcountID.Made(own);
        string made = AccountBook.Add(call.Work, asked.deviceID, call.Now.Seconds);
        MadeAccount.Note(call, asked.deviceID, made);
        Newcomer.Enter(call, made, asked.deviceID);
        Newcomer.DeleteForgotten(call);
        return new Requests.GetFreeAcountID.Made(made);
    }
}
