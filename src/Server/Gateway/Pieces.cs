namespace Vellmarch.Server.Gateway;

/// <summary>Sends answers of any size piece by piece, so that slow clients hold only a piece each in memory.</summary>
public static class Pieces
{
    private const int Size = 64 << 10;

    extension(HttpResponse response)
    {
        public async Task Send(byte[] whole)
        {
            response.ContentLength = whole.Length;
            for (int at = 0; at < whole.Length; at += Size)
                await response.Body.WriteAsync(whole.AsMemory(at, Math.Min(Size, whole.Length - at)), response.HttpContext.RequestAborted);
        }
    }
}
