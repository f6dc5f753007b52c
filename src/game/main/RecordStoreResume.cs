using lumet.tarn.io;

namespace main;

/// <summary>When a record couldn't be written for lack of memory, frees some and lets the store try again.</summary>
public sealed class RecordStoreResume : RecordStoreListener
{
    public bool OnWriteRecordError(OutputStream stream, Exception error)
    {
        if (Config.PRINT) Log.Println("書き込み失敗:step-0");
        AppData.GetInstance().resCom_?.Dispose(true);
        Lib.Gc();
        try
        {
            stream.Flush();
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }
}
