using lumet.tarn.io;

namespace main;

/// <summary>Frees memory when a record couldn't be written, so that the store can try again. At present the store never calls it.</summary>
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
