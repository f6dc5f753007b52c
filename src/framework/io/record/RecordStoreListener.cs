/*
 * Callback contract whose implementer RecordStore.SetListener holds, one at a time.
 */
namespace lumet.tarn.io;

public interface RecordStoreListener
{
    bool OnWriteRecordError(OutputStream stream, Exception error);
}
